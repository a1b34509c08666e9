/*
 * Exercises panels and the buy button in a real browser, where focus, visibility, pointer and
 * viewport behave as they do for a customer. The style sheet module is replaced, so that
 * sheetComes decides when a panel's styles count as loaded, and seen collects the open and close
 * callbacks of all panels in one order. Elements stay in the document after their test, so later
 * tests run on a page that still holds earlier panels and buttons.
 */
import { expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { BuyButton } from '../buttons/buy-button';
import '../buttons/buy-button.css';
import { Container } from './container';
import './panel.css';

/**
 * While this is undefined, the replaced withStyleSheet goes on at once; a promise here makes it
 * wait.
 */
let sheetComes: Promise<void> | undefined;

// Vitest moves this call above the imports. That works because sheetComes is read only when
// withStyleSheet is called, not when the mock is set up.
vi.mock(import('../page/style-sheets'), () => ({
  hostIsKnown: () => undefined,
  withStyleSheet: (_path: string, goOn: () => void) => void (sheetComes ? sheetComes.then(goOn) : goOn()),
}));

const seen: string[] = [];

function addPanel(name: string): Container {
  const element = document.body.appendChild(document.createElement('div'));
  element.id = name;
  element.innerHTML = `<button>In ${name}</button>`;
  const panel = new Container(element);
  panel.onOpen(() => seen.push(`${name} opens`));
  panel.onClose(() => seen.push(`${name} closes`));
  return panel;
}

it('opens one panel in place of the others, takes the focus along, and gives it back', async () => {
  const opener = document.body.appendChild(document.createElement('button'));
  opener.textContent = 'Open';
  const [cart, profile] = [addPanel('cart'), addPanel('profile')];
  opener.onclick = () => profile.open(true);
  cart.open();
  // Forgets the opening of the cart, so that the list starts with its closing.
  seen.length = 0;
  cart.close();
  opener.focus();
  await userEvent.keyboard('{Enter}');
  // The first entry comes from cart.close(). Opening the profile then closes both panels, even the
  // cart that is already closed and the profile itself, before it opens. A close callback must
  // therefore bear being called for a panel that was not open.
  expect(seen).toEqual(['cart closes', 'cart closes', 'profile closes', 'profile opens']);
  // Whoever hears it is told where he is, by the words that led him there.
  await expect.element(page.getByRole('dialog', { name: 'Open' })).toBeVisible();
  await userEvent.keyboard('{Tab}{Tab}');
  await expect.element(page.getByRole('button', { name: 'In profile' })).toHaveFocus();
  await userEvent.keyboard('{Escape}');
  await expect.element(page.getByRole('button', { name: 'Open' })).toHaveFocus();
  expect([cart.element.className, profile.opened]).toEqual([expect.stringContaining('cart'), false]);
});

it('is neither seen nor seen to leave before anybody opens it, and is modal while it is open', async () => {
  let come!: () => void;
  sheetComes = new Promise((resolve) => (come = resolve));
  const panel = addPanel('cart');
  panel.element.role = 'dialog';
  // A running animation counts as seen too, or a panel that fades out while its styles arrive
  // would go unnoticed.
  const isSeen = () =>
    panel.element.checkVisibility({ visibilityProperty: true }) || panel.element.getAnimations().length > 0;
  expect(isSeen()).toBe(false);
  come();
  // Reactions to one promise run in the order they were added, so what the panel hung on it while
  // being built is done before the test continues.
  await sheetComes;
  sheetComes = undefined;
  expect([panel.element.classList.contains('closed'), isSeen()]).toEqual([true, false]);
  panel.open();
  expect([isSeen(), panel.element.ariaModal]).toEqual([true, 'true']);
  panel.close();
  expect(panel.element.ariaModal).toBeNull();
});

it('takes the focus back from the page beneath, into which Tab leads out of a frame', async () => {
  const beneath = document.body.appendChild(document.createElement('button'));
  const cart = addPanel('cart');
  cart.element.innerHTML = '<iframe srcdoc="<button>In the frame</button>"></iframe>';
  const frame = cart.element.querySelector('iframe')!;
  // Until the frame has loaded, its document does not hold the button that is focused below.
  await new Promise((loaded) => (frame.onload = loaded));
  cart.open();
  frame.contentDocument!.querySelector('button')!.focus();
  // Stands in for the Tab that leaves the frame. The panel must take the focus itself, but only
  // while it is open, as the last lines check.
  beneath.focus();
  expect(document.activeElement).toBe(cart.element);
  cart.close();
  beneath.focus();
  expect(document.activeElement).toBe(beneath);
});

it('is a click where the pointer only trembles, and a drag where it leads the button away', async () => {
  const button = new BuyButton(document.body);
  const clicked = vi.fn();
  button.onClick(clicked);
  const place = document.body.appendChild(document.createElement('p'));
  place.textContent = 'Over there';
  await userEvent.click(button.button);
  expect(clicked).toHaveBeenCalledTimes(1);
  const before = button.getLocation();
  await userEvent.dragAndDrop(button.button, place);
  // The count stays at 1 because the release after a drag must not count as a click. The Enter
  // that follows must count again, so nothing of the drag may linger.
  expect(clicked).toHaveBeenCalledTimes(1);
  expect(button.getLocation()).not.toEqual(before);
  await userEvent.keyboard('{Enter}');
  expect(clicked).toHaveBeenCalledTimes(2);
  expect(document.body.className).toBe('');
});

it('stays within reach when the phone is turned, and at its place when it is turned back', async () => {
  await page.viewport(390, 800);
  const button = new BuyButton(document.body);
  const corner = document.body.appendChild(document.createElement('p'));
  corner.style.cssText = 'position: fixed; bottom: 0; left: 0';
  corner.textContent = 'Down there';
  await userEvent.dragAndDrop(button.button, corner);
  // Read anew at each poll, since the button may move only some time after the viewport has
  // changed.
  const height = () => button.getLocation().y;
  expect(height()).toBeGreaterThan(700);
  await page.viewport(800, 390);
  // Forty pixels of it are enough for a finger.
  await expect.poll(height).toBeLessThanOrEqual(350);
  await page.viewport(390, 800);
  // The turn had pushed the button up to 350 or less, out of a height of 390. Coming back below
  // 700 shows that this forced position did not replace the one the customer chose.
  await expect.poll(height).toBeGreaterThan(700);
});
