/*
 * Tests the dialogs around a change of store against a simulated shop: choosing another store for
 * the cart, and dealing with products that the current store lacks. `openShop` fills the cart of
 * store 412 with two red and one gin, and the tests then compare the quantities that the server
 * holds for each store. Reloading is spied on, as a successful change ends with it.
 */
import { TestBed } from '@angular/core/testing';
import { beforeEach, describe, expect, it, vi, type MockInstance } from 'vitest';
import { page } from 'vitest/browser';
import type { GlobalConfig } from '../../core/configuration/global-config';
import { DialogOpener } from '../../core/dialogs/dialog-opener';
import { Product } from '../../core/models/product';
import { ModalInitiatorService } from '../../core/start/modal-initiator.service';
import { openCart, sampleProduct, success, tapTwice } from '../../core/testing';
import { pageExit } from '../../shared/leave-page';
import '../../styles/elements.css';
import { type ChangeStoreData, ChangeStoreModalComponent } from './change-store-modal.component';
import { openStorefrontDialog } from './open-storefront-dialog';

/**
 * Red has an option r2 that belongs to store 413, while r1 names no store.
 */
const red = sampleProduct('Red', [{ option_id: 'r1' }, { option_id: 'r2', merchant_id: 413 }]);
const gin = sampleProduct('Gin', { option_id: 'g1' });
/**
 * The server's answer about the stores: 412 is the current one, and 413 has the red product but is
 * out of gin.
 */
const options = {
  current_cart: { merchant: { id: 412, name: 'Harbor Street' }, items: [] },
  carts: [
    {
      merchant: { id: 413, name: 'Mill Park', pickup: true, shipping: true },
      items: [
        { product: red, option_id: 'r2', quantity: 2 },
        { product: gin, quantity: 1, out_of_stock: true },
      ],
    },
  ],
};

const button = (name: string) => page.getByRole('button', { name, exact: true });
const dialog = () => page.getByRole('dialog');
const opener = () => TestBed.inject(DialogOpener);

async function openShop(config: GlobalConfig = {}) {
  const shop = await openCart([red, gin], config);
  // The answer is set before a dialog opens, since the options are requested as soon as they are
  // shown.
  shop.server.answers['checkout/checkout_options.json'] = () => success(options);
  shop.manager.addToCart({ product: new Product(red), quantity: 2 });
  shop.manager.addToCart({ product: new Product(gin), quantity: 1 });
  // Both additions must have reached the server, or the quantities compared later could still
  // change.
  await shop.server.calm();
  return shop;
}

let reload: MockInstance<typeof pageExit.reload>;
beforeEach(() => {
  vi.spyOn(console, 'error').mockReturnValue();
  reload = vi.spyOn(pageExit, 'reload').mockReturnValue();
});

describe('the choice of another store', () => {
  // Not awaited, since a test has to go on while the dialog is open. The id comes before the
  // spread, so a test can give another one.
  const open = (data: ChangeStoreData) =>
    void opener().open(() => ChangeStoreModalComponent, { data: { currentMerchantId: 412, ...data } });

  it('says what each store lacks, and takes the cart there once that store has taken it', async () => {
    const { server } = await openShop();
    open({ otherMerchantIds: [412, 413], offerType: 'pick_up' });
    await expect.element(dialog().getByText('Not in stock here: Gin')).toBeVisible();
    // The text of the list items is joined without a space. Delivery is absent because the record
    // of 413 has no such flag.
    expect(dialog().getByRole('list', { name: 'Offers' }).element().textContent).toBe('Pick upShipping');

    // Just updates to the cart of 413 are refused; the cart of 412 would still accept changes.
    server.objection = (update) => (update?.cart_type === '413' ? 'This store is closed.' : '');
    await button('Shop this Store').click();
    await expect.element(page.getByText('This store is closed.')).toBeVisible();
    // A refused move must cost nothing: the old cart is whole and the page was not reloaded.
    expect([server.quantities('412'), reload.mock.calls.length]).toEqual([{ r1: 2, g1: 1 }, 0]);

    server.objection = () => '';
    // Two quick taps must move the cart once, hence the single reload and quantities that are not
    // doubled.
    await tapTwice(button('Shop this Store'));
    await vi.waitFor(() => expect(reload).toHaveBeenCalledTimes(1));
    expect([server.quantities('412'), server.quantities('413')]).toEqual([{}, { r1: 2, g1: 1 }]);
    expect(document.cookie).toContain('qz_currentMerchantId=413');
    expect([localStorage['qz_currentMerchantId'], localStorage['qz_currentMerchantName']]).toEqual([
      '413',
      'Mill Park',
    ]);
  });

  it('fills the window where a page asks for it', async () => {
    await openShop();
    void TestBed.inject(ModalInitiatorService).openChangeStoreModal({ merchant: 412 });
    await expect.element(button('Shop this Store')).toBeVisible();
    const { left, top, right, bottom } = dialog().element().getBoundingClientRect();
    // The dialog's box equals the window, from the corner 0, 0 to its full width and height.
    expect([left, top, right, bottom]).toEqual([0, 0, innerWidth, innerHeight]);
  });

  it('is left to who asked for it', async () => {
    await openShop();
    const selectCallback = vi.fn();
    open({ selectCallback });
    await button('Shop this Store').click();
    await expect.element(dialog()).not.toBeInTheDocument();
    // The callback gets the record with the list of offers made from its flags, not the bare
    // answer.
    expect(selectCallback.mock.calls[0]![0]).toMatchObject({
      merchant: { id: 413, offer_types: ['pickup', 'shipping'] },
    });
    // The choice was handed on, so the remembered store is still 412.
    expect(localStorage['qz_currentMerchantId']).toBe('412');
  });
});

describe('products that the store lacks', () => {
  const missing = [red, gin].map((record) => new Product({ ...record, quantity: 31 }));
  const open = () =>
    void openStorefrontDialog(opener(), { items: missing, merchant: { id: 412, name: 'Harbor Street' } });

  it('leave the cart one after the other, however long the first answer takes', async () => {
    const { server } = await openShop();
    open();
    // Answers are held before the click, so the removal is still unanswered when the test looks at
    // it.
    const answer = server.hold();
    await button('Remove Items').click();
    // The first answer is let through by itself, then the server goes on as usual. Both products
    // must be gone at the end, so the second removal may not be lost while the first one waits.
    await answer(0);
    server.goOn();
    await server.calm();
    await expect.element(page.getByText('Your cart now holds only what Harbor Street has.')).toBeVisible();
    expect(server.quantities('412')).toEqual({});
    await button('Continue').click();
    await expect.element(dialog()).not.toBeInTheDocument();
  });

  it('are saved for later, or stay in the cart when that fails', async () => {
    // A real alert would halt the test until somebody closed it.
    vi.spyOn(window, 'alert').mockReturnValue();
    const { server } = await openShop();
    server.refuseLists = true;
    open();
    await button('Save For Later').click();
    await server.calm();
    // Saving failed, so nothing may have been taken out of the cart.
    expect(server.quantities('412')).toEqual({ r1: 2, g1: 1 });
    server.refuseLists = false;
    open();
    await button('Save For Later').click();
    // This time the lists accept the products, and the cart is emptied.
    await vi.waitFor(() => expect(server.quantities('412')).toEqual({}));
  });

  it('may be had at another store of the chain', async () => {
    // The current store belongs to a chain here, unlike in the tests above, which give no
    // configuration.
    await openShop({ currentMerchant: { id: 412, name: 'Harbor Street', chain: { id: 400 } } });
    open();
    await button('Change Location').click();
    // The button that was clicked is gone with its dialog, so the focus has to move to the new
    // heading for keyboard users.
    await expect.element(page.getByRole('heading', { name: 'Select Store' })).toHaveFocus();
    await button('Location selector modal close button').click();
    // One click leaves no dialog at all: the choice of stores has replaced the question and does
    // not lie on top of it.
    await expect.element(dialog()).not.toBeInTheDocument();
  });
});
