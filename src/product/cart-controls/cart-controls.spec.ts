/*
 * Exercises the cart control of a product card against a sample cart server, by mouse, by keyboard
 * and by calls to the cart manager. The sample card is a link around the control, so each test can
 * also tell whether a click leaked out to the card. Product and quantity setting are signals
 * shared by all tests and set back before each one, together with a new cart. Tests set the
 * signals first, then mount the card, act, and compare the visible text with what the server
 * holds.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { ElementActionsService } from '../../kit/actions/element-actions.service';
import type { CartManager } from '../../core/cart/cart-manager';
import { Product } from '../../core/models/product';
import { openCart, type SampleCartServer, sampleProduct, show, stockUnit } from '../../core/testing';
import '../../styles/elements.css';
import { ProductItemComponent } from '../product-item/product-item.component';
import { ProductItemCartComponent } from './product-item-cart.component';

/**
 * Counted in bottles: 120 in stock, at most 24 in one order. A case is 12 bottles, so the limit is
 * exactly two cases.
 */
const red = sampleProduct('House Red', {
  option_id: 'r',
  quantity: 120,
  units_of_measure: [stockUnit('Bottle', 1), stockUnit('Case', 12)],
  max_purchase_quantity: 24,
});
/**
 * Two options and none chosen, so the control cannot know which one a click means.
 */
const ale = sampleProduct('Pale Ale', [{ option_id: 'a6' }, { option_id: 'a24' }]);

/**
 * Stands outside the component, so a test can swap the product under a mounted card.
 */
const product = signal<Product>(new Product(red));
const showsQuantity = signal(true);

/**
 * A real link with a fixed width: clicks that escape the control are counted by the spy, and
 * positions inside it stay the same from run to run.
 */
@Component({
  selector: 'qz-sample-card',
  imports: [ProductItemCartComponent],
  template: `<a href="#opened" (click)="opened()">
    <qz-product-item-cart [product]="product()" [showQuantityControl]="showsQuantity()" />
  </a>`,
  styles: 'a { display: block; width: 160px }',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class CardComponent {
  protected readonly product = product;
  protected readonly showsQuantity = showsQuantity;
  readonly opened = vi.fn();
}

let server: SampleCartServer;
let manager: CartManager;
let card: CardComponent;

/**
 * Exact, because a name otherwise matches as a part of longer ones too.
 */
const button = (name: string) => page.getByRole('button', { name, exact: true });
const count = () => page.getByRole('status');
/**
 * Mounting is left to each test, so that it can choose the product and settings beforehand.
 */
const open = () => {
  card = show(CardComponent).component;
};
/**
 * What the server holds for merchant 412, as quantities by option id. Call server.calm() first
 * where requests may still be on their way.
 */
const inCart = () => server.quantities('412');

beforeEach(async () => {
  product.set(new Product(red));
  showsQuantity.set(true);
  // The parentheses are needed: a line that begins with a brace would be read as a block, not as
  // an assignment to the two variables.
  ({ server, manager } = await openCart([red, ale]));
});

describe('the quantity of a card', () => {
  it('counts bottles, names whole cases, and stops at the limit in bottles', async () => {
    open();
    await button('Add to Cart').click();
    await expect.element(count()).toHaveTextContent(/You have 1 item added to the cart.*1 Bottle/);
    // The quantity is the new total and not an addition: 1 bottle becomes 12, which reads "1
    // Case", and minus then leaves 11.
    manager.addToCart({ product: product(), quantity: 12 });
    await expect.element(count()).toHaveTextContent('1 Case');
    // One case is no single piece: minus takes one bottle out, so it is no bin.
    await button('Decrease Quantity').click();
    await expect.element(count()).toHaveTextContent('11 Bottles');

    // One bottle short of the limit, so the next plus lands on 24 and reads "2 Cases".
    manager.addToCart({ product: product(), quantity: 23 });
    await button('Increase Quantity').click();
    await expect.element(count()).toHaveTextContent(/You have 2 items added to the cart.*2 Cases/);
    await expect.element(button('Increase Quantity')).toHaveAttribute('aria-disabled', 'true');
    // The button is only marked as disabled through aria-disabled and still takes clicks, to
    // explain the limit in a tooltip. Force skips the wait for an enabled button.
    await button('Increase Quantity').click({ force: true });
    await expect.element(page.getByRole('tooltip', { name: 'Up to 24 in each order' })).toBeVisible();
    // Lets the requests finish. The server must hold 24: the click beyond the limit added nothing.
    await server.calm();
    expect(inCart()).toEqual({ r: 24 });
  });

  it('goes by the case for businesses', async () => {
    // In this mode plus and minus move by a whole case, so two clicks reach the limit of 24
    // bottles.
    window.qzGlobalConfig = { ...window.qzGlobalConfig, portfolioMode: true };
    open();
    await button('Add to Cart').click();
    await button('Increase Quantity').click();
    await expect.element(count()).toHaveTextContent('2 Cases');
    await expect.element(button('Increase Quantity')).toHaveAttribute('aria-disabled', 'true');
  });

  it('lets a keyboard go on from the button to the quantity and back', async () => {
    open();
    // The first Tab stops at the link around the control, the second at the button.
    await userEvent.tab();
    await userEvent.tab();
    await userEvent.keyboard('{Enter}');
    // The button that was pressed gives way to the quantity, so the focus has to move on or the
    // keyboard user would lose his place.
    await expect.element(button('Increase Quantity')).toHaveFocus();
    await userEvent.keyboard('{Enter}');
    await expect.element(count()).toHaveTextContent('2 Bottles');
    // One step back from plus is minus. At one bottle, minus takes the product out and the focus
    // returns to "Add to Cart".
    await userEvent.tab({ shift: true });
    await userEvent.keyboard('{Enter}');
    await expect.element(count()).toHaveTextContent('1 Bottle');
    await userEvent.keyboard('{Enter}');
    await expect.element(button('Add to Cart')).toHaveFocus();
    // Enter on a button inside a link must not open the link.
    expect(card.opened).not.toHaveBeenCalled();
  });

  it('keeps clicks beside its buttons from the card and from the cart, and its box in place', async () => {
    open();
    // Plain numbers from toJSON, so that toEqual can compare the box before and after.
    const place = () => document.querySelector('[data-hook=card-add-to-cart-button]')!.getBoundingClientRect().toJSON();
    await expect.element(button('Add to Cart')).toBeVisible();
    const before = place();
    await button('Add to Cart').click();
    await expect.element(button('Increase Quantity')).toBeVisible();
    expect(place()).toEqual(before);
    const strip = page.getByRole('group', { name: 'House Red' });
    // Four points along the upper edge of the strip, one pixel down, beside the buttons or between
    // them. None may change the quantity or open the card.
    for (const x of [1, 50, 80, 110]) await strip.click({ position: { x, y: 1 } });
    await server.calm();
    expect([inCart(), card.opened.mock.calls]).toEqual([{ r: 1 }, []]);
  });

  it('offers no buttons where it is not clear which line they would change', async () => {
    product.set(new Product(ale));
    open();
    // This one names no option and the next names a24. With two lines of one product in the cart,
    // plus and minus would be ambiguous, so only a text is shown.
    manager.addToCart({ product: product() });
    manager.addToCart({ product: new Product(ale, 'a24') });
    await expect.element(count()).toHaveTextContent('Multiple options in cart');
    await expect.element(button('Increase Quantity')).not.toBeInTheDocument();
  });

  it('goes back to the button when the server refuses the product', async () => {
    vi.spyOn(console, 'error').mockReturnValue();
    open();
    // From here on the server turns down what is added, and gives this text as its reason.
    server.objection = () => 'Sold out this minute';
    await button('Add to Cart').click();
    await expect.element(page.getByText('Sold out this minute')).toBeVisible();
    await expect.element(button('Add to Cart')).toBeVisible();
  });
});

describe('the cart button', () => {
  it('adds and removes without the quantity, and says which', async () => {
    // Without the quantity the same button adds and then removes, and its name says which comes
    // next.
    showsQuantity.set(false);
    open();
    await button('Add to Cart').click();
    await button('Remove from cart').click();
    await expect.element(button('Add to Cart')).toBeVisible();
  });

  it('keeps the product in the cart when a second tap comes before it shows the first', async () => {
    showsQuantity.set(false);
    open();
    await expect.element(button('Add to Cart')).toBeVisible();
    // Taken as a plain element, because two clicks on it in one go leave no time for a redraw. The
    // second one still means "add", not "remove".
    const element = button('Add to Cart').element() as HTMLElement;
    element.click();
    element.click();
    // The same the other way round: a double click removes once and does not put the product back,
    // so "Add to Cart" is there for the next click.
    await button('Remove from cart').dblClick();
    await button('Add to Cart').click();
    await expect.element(button('Remove from cart')).toBeVisible();
  });

  it('tells why nothing happens when there is less than the smallest unit', async () => {
    vi.spyOn(console, 'error').mockReturnValue();
    // Seven bottles in stock, but the only unit is a case of 12, so not even one can be added.
    product.set(new Product(sampleProduct('Last Bottles', { units_of_measure: [stockUnit('Case', 12)], quantity: 7 })));
    open();
    await button('Add to Cart').click();
    await expect.element(page.getByText('We only have 7 of Last Bottles available')).toBeVisible();
  });

  it('opens a product whose option is still to be chosen', async () => {
    product.set(new Product(ale));
    // Replaced so that the page stays where it is; the test only looks at what would be opened.
    const openProduct = vi.spyOn(TestBed.inject(ElementActionsService), 'openProduct').mockReturnValue(undefined);
    open();
    await button('Add to Cart').click();
    // The anchor leads straight to the choice of options on the product's page.
    expect(openProduct).toHaveBeenCalledWith(product(), undefined, '#product-options');
    expect(card.opened).not.toHaveBeenCalled();
  });

  it('leads to the other stores where the first one has run out', async () => {
    // The first store has none left and store 413 has four, so the click opens the product instead
    // of adding it.
    const offers = [{ quantity: 0 }, { quantity: 4, merchant_id: '413' }];
    product.set(new Product(sampleProduct('Late Harvest', offers)));
    const openProduct = vi.spyOn(TestBed.inject(ElementActionsService), 'openProduct').mockReturnValue(undefined);
    open();
    await button('Add to Cart').click();
    expect(openProduct).toHaveBeenCalledOnce();
    // No store has any now: a quantity below zero counts as none, like 0.
    product.set(new Product(sampleProduct('Late Harvest', [{ quantity: 0 }, { quantity: -1, merchant_id: '413' }])));
    await expect.element(button('Out of Stock')).toBeDisabled();
  });

  it('says that the page with the sizes is on its way, and asks for it once', async () => {
    product.set(new Product(ale));
    // True says that a page is on its way, so the button turns busy. In the tests above, undefined
    // stands for no such page.
    const openProduct = vi.spyOn(TestBed.inject(ElementActionsService), 'openProduct').mockReturnValue(true);
    open();
    await button('Add to Cart').click();
    await expect.element(button('Add to Cart')).toHaveAttribute('aria-busy', 'true');
    // A click on the busy button is ignored, so the page is asked for once.
    await button('Add to Cart').click();
    expect(openProduct).toHaveBeenCalledOnce();
    // Who comes back finds the page as he left it.
    window.dispatchEvent(new PageTransitionEvent('pagehide', { persisted: true }));
    await expect.element(button('Add to Cart')).toHaveAttribute('aria-busy', 'false');
    await button('Add to Cart').click();
    expect(openProduct).toHaveBeenCalledTimes(2);
  });

  it('remembers a tap that comes before the cart', async () => {
    open();
    // Puts the cart back into loading after the card is mounted, so both taps come too early. They
    // count as one: the cart ends with 1 bottle, not 2.
    manager.notifyLoading();
    await button('Add to Cart').click();
    await button('Add to Cart').click();
    manager.notifyReady();
    await expect.element(count()).toHaveTextContent('1 Bottle');
  });

  it('remembers it also when the page draws its cards anew before the cart comes', async () => {
    const { remove } = show(CardComponent);
    manager.notifyLoading();
    await button('Add to Cart').click();
    // The card that took the tap is gone before the cart is ready, and the shared signal already
    // names another product. The remembered tap must still add the red wine, so it cannot live in
    // the card.
    remove();
    product.set(new Product(ale));
    manager.notifyReady();
    await server.calm();
    expect(inCart()).toEqual({ r: 1 });
  });

  it('says that there is no shop on a page that gets no configuration, until it comes after all', async () => {
    vi.spyOn(console, 'warn').mockReturnValue();
    // Kept so that it can be put back below, where the shop arrives after all.
    const { qzGlobalConfig } = window;
    window.qzGlobalConfig = {};
    let isShopComing = true;
    // A function that reads the variable at each call, so that the test can change the answer
    // later.
    window.ostrelWidget = { ...window.ostrelWidget, isShopComing: () => isShopComing };
    open();
    manager.notifyLoading();
    await expect.element(button('Add to Cart')).toBeEnabled();
    // Only intervals are faked. The retries of expect.element need real timeouts, or the test
    // would hang.
    vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
    (button('Add to Cart').element() as HTMLElement).click();
    // A whole minute passes and the button still waits, because the shop is said to be coming.
    // Once that is no longer so, five seconds are enough to give up.
    vi.advanceTimersByTime(60_000);
    await expect.element(button('Add to Cart')).toHaveAttribute('aria-busy', 'true');
    isShopComing = false;
    vi.advanceTimersByTime(5000);
    vi.useRealTimers();
    await expect.element(button('Shop not available')).toBeDisabled();
    // The configuration arrives late, and the button has to recover without being mounted again.
    window.qzGlobalConfig = qzGlobalConfig;
    await expect.element(button('Add to Cart')).toBeEnabled();
  });

  // Stock is 0 in the first two rows, and the purchase limit tells them apart: with 5 the product
  // is sold out, with 0 it is allocated, keeps its "Add to Cart" name and carries a note to call.
  // A product that is not offered has no button at all.
  it.each([
    ['sold out', { quantity: 0, max_purchase_quantity: 5 }, {}, 'Out of Stock', 0],
    ['allocated', { quantity: 0, max_purchase_quantity: 0 }, {}, 'Add to Cart', 1],
    ['not offered', {}, { show_add_to_cart: '0' }, undefined, 0],
  ])('shows a product that is %s', async (_, option, fields, name, reasons) => {
    product.set(new Product(sampleProduct('Rare', option, fields)));
    open();
    if (name) await expect.element(button(name)).toBeDisabled();
    else await expect.element(page.getByRole('button')).not.toBeInTheDocument();
    expect(page.getByRole('note', { name: 'Please call for availability' }).elements()).toHaveLength(reasons);
  });
});

// The extra is chosen by default and costs 2.50: with extras shown, 72 + 2.50 reads $74.50 and the
// cart line carries modifier 82. With extras switched off the card says $72.00, and the line must
// carry none.
it.each([
  ['adds what the product’s page would, for the price that the card says', true, '$74.50', ['82']],
  ['adds nothing to a product where the store has no extras', false, '$72.00', []],
])('%s', async (_, showModifiers, price, extras) => {
  const seal = { id: 82, title: 'Wax seal', fee: 2.5, is_default: true };
  const sealed = sampleProduct('Sealed Red', { option_id: 's', price: 72, product_modifiers: [seal] });
  // Opens a second cart with its own configuration in place of the one from beforeEach, so the
  // server variable has to be set again.
  ({ server } = await openCart([sealed], { productPageDisplayConfig: { showModifiers } }));
  // The whole product card is mounted here, because the price and the cart button have to agree
  // with each other.
  show(ProductItemComponent, { product: sealed });
  await expect.element(page.getByText(price)).toBeVisible();
  await button('Add to Cart').click();
  await vi.waitFor(() => expect(inCart()).toEqual({ s: 1 }));
  expect(Object.keys(server.carts.get('412')!.lines[0]!.product_modifiers)).toEqual(extras);
  // Plus has to raise the quantity of the same option to 2, with the extras already on its line.
  await button('Increase Quantity').click();
  await vi.waitFor(() => expect(inCart()).toEqual({ s: 2 }));
});
