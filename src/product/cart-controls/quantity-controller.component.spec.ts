import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { afterEach, describe, expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import '../../core/configuration/global-config';
import { QuantityControllerComponent } from './quantity-controller.component';

interface Wanted {
  readonly available?: number;
  readonly inCart?: number;
  readonly least?: number;
  readonly step?: number;
  readonly stored?: number;
  readonly isLocal?: boolean;
  readonly isBusiness?: boolean;
}

const quantity = signal(1);
const wanted = signal<Wanted>({});

@Component({
  selector: 'qz-sample-host',
  imports: [QuantityControllerComponent],
  template: `@let given = wanted();
    <qz-quantity-controller
      [currentQuantity]="quantity()"
      [availableQuantity]="given.available"
      [productQuantityInCart]="given.inCart"
      [minQuantity]="given.least ?? 1"
      [quantityMultiplier]="given.step"
      [fromStorage]="given.stored !== undefined"
      [maxQuantityInUom]="given.stored"
      [updateCurrentQuantityLocally]="given.isLocal ?? false"
      (quantityChanged)="changed($event)"
    />`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class HostComponent {
  protected readonly quantity = quantity;
  protected readonly wanted = wanted;
  readonly changed = vi.fn();
}

const minus = page.getByRole('button', { name: 'Decrease quantity' });
const plus = page.getByRole('button', { name: 'Increase quantity' });
const field = page.getByRole('spinbutton', { name: 'Quantity' });
/** Without waiting for the button to be ready, as a thumb does. */
const press = (button: typeof minus) => (button.element() as HTMLElement).click();

const show = async (current: number, given: Wanted = {}) => {
  window.qzGlobalConfig = { portfolioMode: given.isBusiness };
  quantity.set(current);
  wanted.set(given);
  const { componentInstance, nativeElement } = TestBed.createComponent(HostComponent);
  document.body.append(nativeElement as HTMLElement);
  if (given.isBusiness) await expect.element(field).toHaveValue(current);
  else await expect.element(page.getByRole('status')).toHaveTextContent(String(current));
  return componentInstance.changed;
};

afterEach(() => {
  window.qzGlobalConfig = {};
});

describe('the stepper', () => {
  it.each<[string, number, Wanted, number[]]>([
    ['goes down and up by one', 3, { isLocal: true }, [2, 3]],
    ['keeps the least', 1, { isLocal: true }, [2]],
    ['goes by its step', 12, { isLocal: true, step: 6 }, [6, 12]],
    ['counts a step of nothing as one', 3, { isLocal: true, step: 0 }, [2, 3]],
    ['reaches what is left beside the cart', 6, { available: 10, inCart: 4, least: 6 }, []],
    ['lets businesses order what has yet to arrive', 10, { available: 10, least: 10, isBusiness: true }, [11]],
    ['releases no more than is stored', 3, { stored: 3, least: 3, isBusiness: true }, []],
  ])('%s', async (_, current, given, reported) => {
    const changed = await show(current, given);
    press(minus);
    press(plus);
    expect(changed.mock.calls.flat()).toEqual(reported);
  });

  it('says when the last one is taken', async () => {
    await show(5, { available: 5 });
    await expect.element(plus).toHaveAttribute('aria-disabled', 'true');
    await expect.element(page.getByText('Last item available in stock')).toBeVisible();
  });

  it('waits for its host to take a step, but not for ever', async () => {
    const changed = await show(1);
    press(plus);
    press(plus);
    expect(changed.mock.calls).toEqual([[2]]);
    quantity.set(2);
    await expect.element(page.getByRole('status')).toHaveTextContent('2');
    press(plus);
    expect(changed.mock.calls).toEqual([[2], [3]]);
    // The host refuses the third one.
    await vi.waitFor(() => {
      press(plus);
      expect(changed).toHaveBeenCalledTimes(3);
    });
  });

  it('takes a typed number that is sound', async () => {
    const changed = await show(2, { isBusiness: true });
    for (const [text, calls] of [
      ['48', [[48]]],
      ['2.5', [[48]]],
      ['0', [[48]]],
    ] as const) {
      await field.fill(text);
      await userEvent.tab();
      expect(changed.mock.calls).toEqual(calls);
    }
    // A step begins at the last sound number.
    await vi.waitFor(() => {
      press(plus);
      expect(changed).toHaveBeenLastCalledWith(3);
    });
    await field.fill('');
    await userEvent.tab();
    await expect.element(field).toHaveValue(1);
  });

  it('marks a typed number above what is stored, and reports nothing', async () => {
    const changed = await show(1, { stored: 3, isBusiness: true });
    await field.fill('5');
    await userEvent.tab();
    await expect.element(field).toHaveClass('quantity-over-limit');
    expect(changed).not.toHaveBeenCalled();
  });
});
