/*
 * Runs in the browser with the real style sheets, because the ring is read from the computed box
 * shadow. The steps build on one another: the focus that one click leaves behind is what the next
 * one starts from.
 */
import { expect, it } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import '../../styles/controls.css';
import '../../styles/tokens.css';
import { focusClicked } from './clicked-focus';

it("gives a clicked button the focus where the browser does not, and leaves the merchant's own alone", async () => {
  document.body.innerHTML =
    '<button>His</button><qz-cart class="qz-cart"><button><b>Ours</b></button></qz-cart><input />';
  // As Safari does it.
  document.addEventListener('mousedown', (event) => event.preventDefault());
  focusClicked();
  await page.getByRole('button', { name: 'His' }).click();
  expect(document.activeElement).toBe(document.body);
  const ours = page.getByRole('button', { name: 'Ours' });
  await ours.click();
  expect(document.activeElement).toBe(ours.element());
  const ring = () => getComputedStyle(ours.element()).boxShadow;
  expect(ring(), 'who taps needs no ring').toBe('none');
  // Any keydown takes the mark for pointing off the root element; Shift does so without moving the
  // focus.
  await userEvent.keyboard('{Shift}');
  expect(ring()).not.toBe('none');

  const field = document.querySelector('input')!;
  field.focus();
  await ours.click();
  expect(document.activeElement, 'a list of suggestions leaves the focus in its field').toBe(field);
});
