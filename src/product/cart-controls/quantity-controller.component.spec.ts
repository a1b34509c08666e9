/*
 * Drives the quantity stepper through its rendered buttons and field, and checks which quantities
 * it reports and what it shows afterwards. The tests open it through one helper, which sets the
 * kind of customer, passes the inputs and hands back a spy on the output. Nothing here applies a
 * reported quantity by itself: a test plays the host by giving new inputs, or stays silent, which
 * counts as a refusal.
 */
import { describe, expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { type Bindings, openPage, show } from '../../core/testing';
import { QuantityControllerComponent } from './quantity-controller.component';

type Wanted = Bindings<QuantityControllerComponent> & { readonly isBusiness?: boolean };

const minus = page.getByRole('button', { name: 'Decrease quantity' });
const plus = page.getByRole('button', { name: 'Increase quantity' });
const field = page.getByRole('spinbutton', { name: 'Quantity' });
/** Without waiting for the button to be ready, as a thumb does. */
const press = (button: typeof minus) => (button.element() as HTMLElement).click();

const open = async (current: number, { isBusiness, ...inputs }: Wanted = {}) => {
  // Comes before the component is shown, since that reads portfolioMode just once, when it is
  // created.
  openPage({ portfolioMode: isBusiness });
  const quantityChanged = vi.fn();
  const { give } = show(QuantityControllerComponent, { currentQuantity: current, ...inputs, quantityChanged });
  // Waits for the first number to appear, because press clicks without waiting. Businesses get a
  // field, others plain text.
  if (isBusiness) await expect.element(field).toHaveValue(current);
  else await expect.element(page.getByRole('status')).toHaveTextContent(String(current));
  return { quantityChanged, give };
};

describe('the stepper', () => {
  // Rows that expect two reports update locally. Otherwise the first step would wait for the host,
  // and the second press would be dropped.
  it.each<[string, number, Wanted, number[]]>([
    ['goes down and up by one', 3, { updateCurrentQuantityLocally: true }, [2, 3]],
    ['keeps the least', 1, { updateCurrentQuantityLocally: true }, [2]],
    ['goes by its step', 12, { updateCurrentQuantityLocally: true, quantityMultiplier: 6 }, [6, 12]],
    ['counts a step of nothing as one', 3, { updateCurrentQuantityLocally: true, quantityMultiplier: 0 }, [2, 3]],
    [
      'reaches what is left beside the cart',
      6,
      { availableQuantity: 10, productQuantityInCart: 4, minQuantity: 6 },
      [],
    ],
    [
      'lets businesses order what has yet to arrive',
      10,
      { availableQuantity: 10, minQuantity: 10, isBusiness: true },
      [11],
    ],
    [
      'releases no more than is stored',
      3,
      { fromStorage: true, maxQuantityInUom: 3, minQuantity: 3, isBusiness: true },
      [],
    ],
  ])('%s', async (_, current, given, reported) => {
    const { quantityChanged } = await open(current, given);
    press(minus);
    press(plus);
    expect(quantityChanged.mock.calls.flat()).toEqual(reported);
  });

  it('says when the last one is taken', async () => {
    await open(5, { availableQuantity: 5 });
    await expect.element(plus).toHaveAttribute('aria-disabled', 'true');
    await expect.element(page.getByText('Last item available in stock')).toBeVisible();
  });

  it('waits for its host to take a step, but not for ever', async () => {
    const { quantityChanged, give } = await open(1);
    // The second press falls into the wait for an answer, so 2 is reported once and 3 not at all.
    press(plus);
    press(plus);
    expect(quantityChanged.mock.calls).toEqual([[2]]);
    give({ currentQuantity: 2 });
    await expect.element(page.getByRole('status')).toHaveTextContent('2');
    press(plus);
    expect(quantityChanged.mock.calls).toEqual([[2], [3]]);
    // The host refuses the third one.
    await vi.waitFor(() => {
      // Presses are ignored until 300 ms have passed without an answer. Then the count falls back
      // to 2, and the next press reports 3 again.
      press(plus);
      expect(quantityChanged).toHaveBeenCalledTimes(3);
    });
  });

  // A 0 is below the least of 1 and gets through only with isRemovable; 5 from storage fails
  // against the 3 held there.
  it.each<[string, Wanted, number[]]>([
    ['48', {}, [48]],
    ['2.5', {}, []],
    ['-3', {}, []],
    ['', {}, []],
    ['0', {}, []],
    ['0', { isRemovable: true }, [0]],
    ['5', { fromStorage: true, maxQuantityInUom: 3 }, []],
  ])('takes "%s" only when it can be had, and shows what there is again', async (text, given, reported) => {
    const { quantityChanged } = await open(2, { isBusiness: true, ...given });
    await field.fill(text);
    await userEvent.tab();
    // The host does not take it either.
    await expect.element(field).toHaveValue(2);
    expect(quantityChanged.mock.calls.flat()).toEqual(reported);
  });

  it('passes over what belongs to no number', async () => {
    const { quantityChanged } = await open(2, { isBusiness: true });
    await field.fill('');
    // The minus sign is held back before it reaches the field, so the digits around it join to
    // 120.
    for (const key of '1-20') await userEvent.keyboard(key);
    await userEvent.tab();
    expect(quantityChanged.mock.calls).toEqual([[120]]);
  });

  it('does not bring the number back while the field is being emptied', async () => {
    const { quantityChanged } = await open(2, { isBusiness: true });
    press(plus);
    expect(quantityChanged).toHaveBeenCalledWith(3);
    await field.fill('');
    // Longer than the 300 ms wait for the host: a timer that typing had not cleared would have put
    // 2 back by now.
    await new Promise((later) => setTimeout(later, 350));
    await expect.element(field).toHaveValue(null);
  });

  it('shows what the host counts, though that is the number from before', async () => {
    const { give } = await open(1, { isBusiness: true, stockUnitName: 'Bottles' });
    await field.fill('12');
    await userEvent.tab();
    // The quantity is 1 as before, so the new unit name is what makes ngOnChanges run and end the
    // wait.
    give({ currentQuantity: 1, stockUnitName: 'Cases' });
    await expect.element(field).toHaveValue(1);
  });

  it('marks a typed number above what is stored', async () => {
    await open(1, { fromStorage: true, maxQuantityInUom: 3, isBusiness: true });
    // The field is not left here, as the limit is compared with each number while it is typed.
    await field.fill('5');
    await expect.element(field).toHaveClass('quantity-over-limit');
  });
});
