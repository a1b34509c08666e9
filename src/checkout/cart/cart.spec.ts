/*
 * Runs the cart page and the cart panel in a real browser against a pretend shop, and checks what
 * shoppers see, what the server ends up with and where they are led. A test opens the shop with
 * pairs of product and bottles, shows one of the two components, acts on it through accessible
 * names, and then reads the screen, `server.quantities`, the storage or the `leavePage` spy.
 * Answers of the server can be refused by `objection` or held back between `hold` and `goOn`,
 * which makes races repeatable. The shop has to be open before a test changes
 * `window.qzGlobalConfig` or reads a cart's number.
 */
import type { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { beforeEach, describe, expect, it, vi, type MockInstance } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { openPage, sampleProduct, show, success } from '../../core/testing';
import { PopupManagerService } from '../../kit/dialogs/popup-manager.service';
import { pageExit } from '../../shared/leave-page';
import { CartDropdownComponent } from './cart-dropdown.component';
import { CartPageComponent } from './cart-page.component';
// Loaded ahead: whoever leaves would wait for it.
import './cart-store-switcher';
import { openShop, shelf } from './testing/open-shop';

/**
 * Rum is sold by Store 413; red, ale, gin and stout come from Store 412. That is why red and rum
 * together give two carts. The server counts by option: `r1` is red, `a1` ale, `s1` stout.
 */
const { ale, gin, port, red, rum, stout } = shelf;

let leavePage: MockInstance<typeof pageExit.leave>;

/**
 * A string matches any part of the name, so 'Checkout' may find several buttons. Where there is a
 * cart for each of two stores, tests have to say which one they mean, as with `last()`.
 */
const button = (name: string | RegExp) => page.getByRole('button', { name });
const lines = () => page.getByRole('listitem');
/**
 * Looks once and doesn't wait, unlike the locators above. Whatever appears later needs
 * `vi.waitFor` or `expect.poll` around it.
 */
const hook = (name: string) => document.querySelectorAll(`[data-hook="${name}"]`);
const texts = (name: string) => Array.from(hook(name), ({ textContent }) => textContent!.replace(/\s+/g, ' ').trim());

// Keeps the test page from being left for real. `void` matters: Vitest takes a function returned
// from `beforeEach` for a cleanup and would call the spy after the test, since a spy is a function
// too.
beforeEach(() => void (leavePage = vi.spyOn(pageExit, 'leave').mockReturnValue(true)));

describe('the cart page', () => {
  it('has a section for each cart with its own sum and checkout, the current store first', async () => {
    const { server } = await openShop([
      [rum, 1],
      [red, 5],
      [gin, 1],
    ]);
    show(CartPageComponent);
    // The heading counts products, not bottles: five red and one gin make 2 items.
    await expect.element(page.getByRole('heading', { name: 'Store 412 (2 Items)' })).toBeVisible();
    expect(texts('cart-chip')).toEqual(['Store 412 (2 Items)', 'Store 413 (1 Item)']);

    // The current store comes first, so the last button is that of Store 413. As this is another
    // store, a popup asks before anything happens.
    await button('Checkout').last().click();
    await vi.waitFor(() => expect(hook('confirmation-popup-decline-button')).toHaveLength(1));
    await page.getByText('Continue shopping from Store 413').click();
    await vi.waitFor(() => expect(leavePage).toHaveBeenCalledTimes(1));
    expect(leavePage).toHaveBeenCalledWith(`/checkout?cart-id=${server.carts.get('413')!.id}`);
    // Going on with the other store also makes it the current one for the pages that follow.
    expect(localStorage.getItem('qz_currentMerchantId')).toBe('413');
  });

  it('shows all carts where the address names one that is gone: signing in gives them other numbers', async () => {
    await openShop([
      [red, 1],
      [rum, 1],
    ]);
    openPage(window.qzGlobalConfig, '?cart-id=1');
    show(CartPageComponent);
    await expect.element(button('Checkout').last()).toBeVisible();
    // No cart has the number 1, so the page falls back to all of them instead of looking empty.
    expect(texts('cart-chip')).toEqual(['Store 412 (1 Item)', 'Store 413 (1 Item)']);
  });

  it('shows the one cart that the address names, and leads to all', async () => {
    const { server } = await openShop([
      [red, 1],
      [rum, 1],
    ]);
    openPage(window.qzGlobalConfig, `?cart-id=${server.carts.get('413')!.id}`);
    show(CartPageComponent);
    // This also proves that the red is hidden: a locator that matches two elements fails here.
    await expect.element(lines()).toHaveAccessibleName('Rum product in your cart');
    await button('Show All Carts').click();
    expect(String(leavePage.mock.calls[0]![0])).not.toContain('cart-id');
  });

  it('adds the products of the address one by one, and none twice', async () => {
    const [one, two, three] = ['a', 'b', 'c'].map((letter) => letter.repeat(64)) as [string, string, string];
    // `one` comes with 3 and again without a number, `two` once behind `../` and once plain. The
    // result below is 3 and 1: a repeated entry adds nothing, or there would be 4 of `one`.
    // `three` is on sale but not in the address, and must stay out.
    const address = `?product-option-id=${one}:3&product-option-id=../${two}&product-option-id=${two}&product-option-id=${one}`;
    openPage({}, address);
    const named = [one, two, three].map((option_id) => sampleProduct('Red', { option_id }));
    const { server } = await openShop([], {}, named);
    show(CartPageComponent, { merchantId: 412 });
    await vi.waitFor(() => expect(server.quantities('412')).toEqual({ [one]: 3, [two]: 1 }));
    await server.calm();
    // The products are taken out of the address once they are in the cart, so that loading the
    // page again doesn't ask for them again.
    expect(window.location.search).toBe('');
    // The same address comes back, as from a bookmark or the browser's history. Two updates in
    // all, one for each product of the first visit, show that the second visit sent none.
    openPage({}, address);
    show(CartPageComponent, { merchantId: 412 });
    await server.calm();
    expect(server.updates).toHaveLength(2);
  });

  it('moves a cart of another store to the current one when the shopper agrees, and loses nothing', async () => {
    const { server, manager } = await openShop([[red, 1]]);
    // The cart was begun at Store 412, and from here on the page belongs to 413. That mismatch is
    // what brings up the question.
    Object.assign(window.qzGlobalConfig!, { merchantId: 413, currentMerchant: { id: 413, name: 'Store 413' } });
    const ask = vi.spyOn(TestBed.inject(PopupManagerService), 'openConfirmationPopup').mockResolvedValue(true);
    const items = [{ product: { name: 'Port' }, out_of_stock: true }, { product: { name: 'Red' } }];
    server.answers['checkout/checkout_options.json'] = () => success({ current_cart: { items }, carts: [] });
    show(CartPageComponent);
    // Only the receiving cart refuses. The move must then leave the red where it was, both on the
    // server and in the manager, and must not lead on.
    server.objection = (update) => (update?.cart_type === '413' ? 'This store is closed.' : '');
    await button('Checkout').click();
    await server.calm();
    expect([server.quantities('412'), manager.quantityInCart(red)]).toEqual([{ r1: 1 }, 1]);
    expect(leavePage).not.toHaveBeenCalled();

    server.objection = () => '';
    await button('Checkout').click();
    await vi.waitFor(() => expect(leavePage).toHaveBeenCalledTimes(1));
    // The first question already named what is missing. The `$` at the end makes sure that Port
    // stands there alone, as Red is not out of stock at the new store.
    expect(ask.mock.calls[0]![0]).toMatchObject({
      title: 'Switch Cart Location?',
      body: expect.stringMatching(
        /from Store 413\. Switching cart from Store 412 will.*\n\nMissing at Store 413: Port$/,
      ) as string,
    });
    expect([server.quantities('412'), server.quantities('413')]).toEqual([{}, { r1: 1 }]);
    expect(leavePage).toHaveBeenCalledWith(`/checkout?cart-id=${server.carts.get('413')!.id}`);
    expect(localStorage.getItem('qz_currentMerchantId')).toBe('413');
  });
});

describe('the panel', () => {
  it.each(['branch', 'single_store'] as const)('never adds up what two sellers have, each a %s', async (type) => {
    const currentMerchant = { id: 412, name: 'Store 412', aggregation_type: type };
    await openShop(
      [
        [red, 1],
        [rum, 6],
      ],
      { currentMerchant },
    );
    show(CartDropdownComponent);
    await expect.element(page.getByText('Current cart from')).toBeVisible();
    // Just the red has a line. The cart of the other store is summed up below with a subtotal of
    // its own, which makes two subtotals and no common one.
    expect(lines().elements()).toHaveLength(1);
    await expect.element(page.getByRole('heading', { name: 'Other Carts (1)' })).toBeVisible();
    await expect.element(page.getByText('+2')).toBeVisible();
    expect(hook('cart-subtotal')).toHaveLength(2);
  });

  it('leads to the checkout of the only cart with products, or lets its host open one', async () => {
    const { server } = await openShop([[rum, 1]]);
    const ownCheckout = vi.fn();
    const panel = show(CartDropdownComponent);
    // With the rum's own store as the current one, the click leads straight on, without a question
    // about switching.
    window.qzGlobalConfig!.merchantId = 413;
    await button('Checkout').click();
    await vi.waitFor(() => expect(leavePage).toHaveBeenCalledWith(`/checkout?cart-id=${server.carts.get('413')!.id}`));
    // Otherwise two panels would offer a Checkout button, and the locator below could not choose.
    panel.remove();
    show(CartDropdownComponent, { checkoutClickCallback: ownCheckout });
    await button('Checkout').click();
    // `[[]]` is one call without arguments. The 1 is the call from the first panel: a host with
    // its own checkout keeps the page from being left.
    expect([ownCheckout.mock.calls, leavePage.mock.calls.length]).toEqual([[[]], 1]);
  });

  it.each<[string, Type<{ readonly goToCheckout: CartPageComponent['goToCheckout'] }>]>([
    ['the panel', CartDropdownComponent],
    ['the page', CartPageComponent],
  ])(
    'tells its host which of two carts is to be bought, also when the server has just begun it: %s',
    async (_where, component) => {
      const { server, manager } = await openShop([[red, 1]], { enableProductsCheckoutRedirection: false });
      const goToCheckout = vi.fn();
      show(component, { goToCheckout });
      // The cart of Store 413 begins with this rum, and its answer is held back while Checkout is
      // clicked. The host must still be told the number that the server gives it.
      server.hold();
      manager.addToCart({ product: rum, quantity: 1 });
      await button('Checkout').last().click();
      server.goOn();
      await vi.waitFor(() => expect(goToCheckout).toHaveBeenCalledOnce());
      // Read after the wait, as there was no such cart when the test began.
      const cartId = server.carts.get('413')!.id;
      expect(goToCheckout).toHaveBeenCalledWith({ context: 'products', cartId, merchantId: 413 });
    },
  );

  it('leads on once the server has the latest change, and not over a refusal', async () => {
    const { server } = await openShop([[red, 1]]);
    show(CartDropdownComponent);
    server.objection = () => 'This store is closed.';
    // Without the hold, the change could be answered before Checkout is clicked, and nothing would
    // have to wait.
    server.hold();
    await button('Increase quantity').click();
    await button('Checkout').click();
    server.goOn();
    await expect.element(page.getByRole('alert').first()).toHaveTextContent('This store is closed.');
    await server.calm();
    expect(leavePage).not.toHaveBeenCalled();
    server.objection = () => '';
    server.hold();
    await button('Increase quantity').click();
    await button('Checkout').click();
    // Nothing is refused this time, yet the answer is still held. Staying here shows that the
    // click waits for the server, and leaving after `goOn` that it was not forgotten.
    await server.calm();
    expect(leavePage).not.toHaveBeenCalled();
    server.goOn();
    await vi.waitFor(() => expect(leavePage).toHaveBeenCalledOnce());
  });

  it('asks for as much as the store wants ordered at least', async () => {
    await openShop([[red, 4]], { minOrderItemQty: 6 });
    show(CartDropdownComponent);
    // 6 wanted less 4 in the cart leaves 2; one more bottle makes it 1, and the order is still too
    // small.
    await expect.element(page.getByText('Please add 2 more to checkout!')).toBeVisible();
    await expect.element(button('Checkout')).toBeDisabled();
    await expect.element(page.getByRole('note')).toHaveAccessibleName("Can't checkout with less than 6 products");
    await button('Increase quantity').click();
    await expect.element(page.getByText('Please add 1 more to checkout!')).toBeVisible();
  });

  it('does not call carts empty that could not be loaded', async () => {
    const { server, manager } = await openShop([[red, 2]]);
    server.objection = () => 'Out for lunch.';
    // Loads again while the server refuses, so the contents are unknown rather than none.
    manager.loadFromRemote(412, true);
    show(CartDropdownComponent);
    await expect.element(button('Try again')).toBeVisible();
    expect(page.getByText('You have no items').elements()).toHaveLength(0);
    server.objection = () => '';
    await button('Try again').click();
    await expect.element(lines()).toBeVisible();
  });

  it('keeps a promo code for the checkout until it is removed', async () => {
    await openShop([[red, 1]]);
    show(CartDropdownComponent);
    // An empty field gives nothing to apply. The name also matches 'Add: Apply coupon', which the
    // button is called inside a cart.
    await expect.element(button('Apply coupon')).toBeDisabled();
    await page.getByRole('textbox', { name: 'Add promo code' }).fill('SPRING');
    await button('Apply coupon').click();
    await expect.element(page.getByRole('textbox')).toBeDisabled();
    expect(localStorage.getItem('coupon_code')).toBe('SPRING');
    // Applying disables the field that had the focus, so the focus has to move to the button that
    // undoes it, and back to the field after removal.
    await expect.element(button('Remove promo code')).toHaveFocus();
    await button('Remove promo code').click();
    await expect.element(page.getByRole('textbox', { name: 'Add promo code' })).toHaveFocus();
    await expect.element(page.getByRole('textbox')).toHaveValue('');
    expect(localStorage.getItem('coupon_code')).toBeNull();
  });
});

describe('a line', () => {
  it('counts in cases what comes in cases, and sends bottles', async () => {
    const { server } = await openShop([[ale, 24]]);
    show(CartDropdownComponent);
    // Ale comes in cases of 12: 24 bottles show as 2 cases, and one step up sends 36 bottles, not
    // 25.
    await expect.element(lines()).toHaveTextContent('2');
    await expect.element(lines()).toHaveTextContent('Cases');
    await button('Increase quantity').click();
    await vi.waitFor(() => expect(server.quantities('412')).toEqual({ a1: 36 }));
  });

  it('grows no further than the stock, whatever one order may take', async () => {
    await openShop([[gin, 2]]);
    show(CartDropdownComponent);
    const more = lines().getByRole('button', { name: 'Increase quantity' });
    // `aria-disabled` leaves the button within reach of the keyboard, which `disabled` would not.
    await expect.element(more).toHaveAttribute('aria-disabled', 'true');
    await expect.element(page.getByText('Last item available in stock')).toBeVisible();
  });

  it('of a business takes typed cases, says as long as it matters how many there are, and goes with 0', async () => {
    const { server } = await openShop([[ale, 24]], { portfolioMode: true });
    show(CartDropdownComponent);
    const field = page.getByRole('spinbutton');
    // 6 cases are more than the 5 in stock. The field goes back to the 2 it had, not up to 5, and
    // the message stays until the next change that works.
    await field.fill('6');
    await userEvent.tab();
    await expect.element(lines().getByRole('alert')).toHaveTextContent('We only have 5 Cases of Ale available');
    await expect.element(field).toHaveValue(2);
    // The next click has to wait until the line has settled.
    await expect.poll(() => document.querySelector('.changing')).toBeNull();
    await page.getByRole('button', { name: 'Increase quantity' }).click();
    await expect.poll(() => hook('line-problem')).toHaveLength(0);
    await field.fill('0');
    await userEvent.tab();
    await vi.waitFor(() => expect(server.quantities('412')).toEqual({}));
  });

  it('stands apart when it has sold out, and can only leave', async () => {
    await openShop([
      [red, 1],
      [port, 1],
    ]);
    show(CartDropdownComponent);
    await expect.element(page.getByText('Out of Stock', { exact: true })).toBeVisible();
    const line = lines().nth(1);
    await expect.element(line).toHaveAccessibleName('Port product in your cart is out of stock');
    // The whole list is compared, so buttons for the quantity would fail it. The empty text is
    // that of a button with just an icon.
    expect(
      line
        .getByRole('button')
        .elements()
        .map(({ textContent }) => textContent!.trim()),
    ).toEqual(['', 'Save for later']);
  });

  it('goes alone when its bin is clicked twice, and the next line has come to that place', async () => {
    const { server } = await openShop([
      [red, 1],
      [ale, 1],
    ]);
    show(CartDropdownComponent);
    await lines().first().getByRole('button', { name: 'Delete' }).click();
    await expect.element(lines()).toHaveAccessibleName('Ale product in your cart');
    // `detail` is the browser's count of clicks in a row. Sending the event by hand sets it
    // exactly, and the bin is looked up anew each time, so the click lands on the line that is
    // there now.
    const click = (detail: number) =>
      hook('delete-line')[0]!.dispatchEvent(new MouseEvent('click', { bubbles: true, detail }));
    // The second half of a double click was meant for the line that has gone, so the ale stays.
    click(2);
    await server.calm();
    expect(server.quantities('412')).toEqual({ a1: 1 });
    // Whoever goes on clicking is clearing his cart.
    click(3);
    await server.calm();
    expect(server.quantities('412')).toEqual({});
  });

  it('hands the focus on when it is deleted by key: to the next line, and at last to what an empty cart says', async () => {
    const { server } = await openShop([
      [red, 1],
      [ale, 1],
    ]);
    show(CartDropdownComponent);
    await expect.element(lines().first()).toBeVisible();
    (hook('delete-line')[0] as HTMLElement).focus();
    await userEvent.keyboard('{Enter}');
    await expect.element(lines()).toHaveAccessibleName('Ale product in your cart');
    // The button that had the focus went with its line; without a new place, keyboard users would
    // start again at the top of the page.
    await expect.poll(() => document.activeElement).toBe(hook('delete-line')[0]);
    await userEvent.keyboard('{Enter}');
    await server.calm();
    await expect.poll(() => document.activeElement?.textContent).toMatch(/^You have no items in cart/);
  });

  it('goes into the storage that the store keeps for a business, and comes back', async () => {
    const supplyLinkData = { entity_metadata: { allow_bill_and_store_store: true } };
    const contents = [
      [red, 1],
      [stout, 3],
    ] as const;
    const { server } = await openShop(contents, { supplyLinkData });
    show(CartPageComponent);
    // Single bottles are not stored.
    await button('Send to storage').click();
    // Storage is a cart of its own beside that of the store. The single red stays behind, and the
    // 3 stout come back to it unchanged.
    await vi.waitFor(() => expect(server.quantities('412-put_in_storage')).toEqual({ s1: 3 }));
    await expect.element(button('Store Items')).toBeVisible();
    await button('Move to cart').click();
    await vi.waitFor(() => expect(server.quantities('412')).toEqual({ r1: 1, s1: 3 }));
  });

  it('moves to the list for later, and stays when that list is out of reach', async () => {
    const { server } = await openShop([[red, 1]]);
    show(CartDropdownComponent);
    // The line may leave the cart only once the list has it, or the product would be in neither.
    server.refuseLists = true;
    await button('Save for later').click();
    await server.calm();
    await expect.element(button('Save for later')).toBeEnabled();
    expect(server.quantities('412')).toEqual({ r1: 1 });
    server.refuseLists = false;
    await button('Save for later').click();
    await expect.element(page.getByText('You have no items in cart')).toBeVisible();
  });
});
