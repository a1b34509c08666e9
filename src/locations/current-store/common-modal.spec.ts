/*
 * Runs the shared message dialog in a real browser through the two components that open it. The
 * first test follows an answer to the output of the wrapper, the second to the promise of
 * openDialog.
 */
import { expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { show } from '../../core/testing';
import { CommonModalWrapperComponent } from './common-modal-wrapper.component';
import { SwitchMerchantModalComponent } from './switch-merchant-modal.component';

it.each([
  ['goes on', () => page.getByRole('button', { name: 'Go on' }).click(), true],
  ['closes it', () => page.getByRole('button', { name: 'Close' }).click(), false],
  ['dismisses it', () => userEvent.keyboard('{Escape}'), undefined],
])('a message of the page is told that the shopper %s', async (_, act, answer) => {
  // Passed as JSON text, which the data input takes as well as an object.
  const data = JSON.stringify({ message: 'We close at six.', closeButtonText: 'Close', continueButtonText: 'Go on' });
  const modalClosed = vi.fn();
  show(CommonModalWrapperComponent, { data, modalClosed });
  // The message has no title, so the dialog takes its accessible name from the message itself.
  await expect.element(page.getByRole('dialog', { name: 'We close at six.' })).toBeVisible();
  await act();
  // Comparing all calls also proves that the output spoke once; [[undefined]] is one call without
  // an answer, not a missing call.
  await vi.waitFor(() => expect(modalClosed.mock.calls).toEqual([[answer]]));
});

it.each([
  [{ id: 7, name: 'Hilltop' }, 'clear your cart from Hilltop?'],
  [undefined, 'clear your cart?'],
])('asks before it clears the cart of %o', async (store, question) => {
  const { component } = show(SwitchMerchantModalComponent);
  const answer = component.openDialog(store);
  await expect.element(page.getByText(question)).toBeVisible();
  await page.getByRole('button', { name: 'No, keep my cart' }).click();
  expect(await answer).toBe(false);
});
