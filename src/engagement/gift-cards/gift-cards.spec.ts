/*
 * Runs the gift card page in a browser with recorded requests, so that both what is drawn and what
 * is sent can be checked. Each test fixes its answers before it shows the component, which asks
 * for the cards by itself. From there the tests follow the ways through the page: choosing and
 * buying, typing an amount, redeeming a code, and trying again after a failed load.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { openPage, recordRequests, refusal, show, success } from '../../core/testing';
import { pageExit } from '../../shared/leave-page';
import { GiftCardsComponent } from './gift-cards.component';

// Vitest takes a function returned from here for a clean-up; void keeps the result of openPage
// from being taken for one.
beforeEach(() => void openPage());

/**
 * The id equals the price, so an address such as gift-card-id=25 tells at once which card was
 * bought.
 */
const fixed = (price: number, enabled = true) => ({ id: price, type: 'fixed_price', price, enabled });
const CUSTOM = { id: 7, type: 'price_range', min_price: 10, max_price: 1000, enabled: true };
/**
 * Out of order on purpose of the first test: the range card comes first here and last on the page,
 * and 75 is disabled and must not appear.
 */
const CARDS = [CUSTOM, fixed(50), fixed(25), fixed(75, false), fixed(100)];

const sells = (gift_cards: readonly object[], enabled = true) =>
  recordRequests(({ path }) => success(path.endsWith('list.json') ? { gift_cards, enabled } : 'Enjoy'));

const tiles = page.getByRole('button', { name: /gift card$/ });
/**
 * The limits of CUSTOM are part of the name, so this finds the field only while they are written
 * as $10 and $1,000.
 */
const amount = page.getByRole('textbox', { name: 'Amount (between $10 - $1,000)' });
const buy = page.getByRole('button', { name: 'Buy', exact: true });

it('offers the cards by their price, and leads to the checkout of the chosen one', async () => {
  openPage({ currentMerchant: { id: 1, name: 'The Pier', chain: { id: 2, name: 'Piers (Multi)' } as { id: number } } });
  sells(CARDS);
  const leave = vi.spyOn(pageExit, 'leave');
  show(GiftCardsComponent);
  await expect.element(tiles.first()).toHaveAttribute('aria-pressed', 'true');
  expect(tiles.elements().map((tile) => tile.textContent?.trim())).toEqual(['$25', '$50', '$100', 'Custom']);
  await expect.element(page.getByText('Piers', { exact: true })).toBeVisible();
  // The first tile is chosen from the start, so this buys the card of 25 without a click on it.
  await buy.click();
  await tiles.last().click();
  await expect.element(amount).toHaveValue('10');
  await amount.fill('80');
  await tiles.first().click();
  await expect.element(amount).not.toBeInTheDocument();
  await tiles.last().click();
  // The 80 typed before is forgotten once another card is chosen: the field starts again at the
  // minimum, and 10 is what the second address carries.
  await expect.element(amount).toHaveValue('10');
  await buy.click();
  expect(leave.mock.calls.map(([address]) => address)).toEqual([
    '/checkout/?gift-card-id=25',
    '/checkout/?gift-card-id=7&gift-card-selected-price=10',
  ]);
});

it('sells no amount that the checkout would refuse, and hands the others to who asked for them', async () => {
  sells([CUSTOM]);
  const buyGiftCardCallback = vi.fn();
  show(GiftCardsComponent, { buyGiftCardCallback });
  // '1,500' is refused for its size and not for its comma, which shows that it is read as 1500.
  // '40.90' lies within the limits and fails only for its cents.
  for (const [typed, mistake] of [
    ['', 'You must enter a value'],
    ['ten', 'You must enter a value'],
    ['1500', 'Please enter an amount for your gift between $10 and $1,000'],
    ['1,500', 'Please enter an amount for your gift between $10 and $1,000'],
    ['40.90', 'Please enter an amount in whole dollars'],
  ] as const) {
    await amount.fill(typed);
    await expect.element(buy).toBeDisabled();
    // Moves the focus out of the field without a click, as the message is looked for after the
    // field has been left.
    await tiles.first().element().focus();
    await expect.element(page.getByRole('alert')).toHaveTextContent(mistake);
  }
  await amount.fill('40');
  await buy.click();
  // The sign and the comma are dropped in reading, and the maximum itself is still allowed.
  await amount.fill('$1,000');
  await buy.click();
  expect(buyGiftCardCallback.mock.calls).toEqual([
    [CUSTOM, 40],
    [CUSTOM, 1000],
  ]);
});

it('redeems a code once, however often one clicks, and says why another was refused', async () => {
  // Replaced as soon as the promise below is made, since a promise runs its function at once;
  // calling it later lets the first request finish.
  let answer = (_: unknown) => undefined as void;
  const answers = [new Promise((resolve) => (answer = resolve)), refusal('This gift code has been used.')];
  const requests = recordRequests(async ({ path }) => {
    if (path.endsWith('redeem.json')) return (await answers.shift()) as ReturnType<typeof success>;
    // Nobody buys here; a card that one was given counts all the same.
    return success({ gift_cards: [fixed(50)], enabled: false });
  });
  const sent = (ending: string) => requests.filter(({ path }) => path.endsWith(ending)).length;
  show(GiftCardsComponent);
  await expect.element(page.getByRole('heading', { name: 'Gift card purchasing is disabled' })).toBeVisible();
  await page.getByRole('tab', { name: 'Redeem' }).click();
  const code = page.getByRole('textbox', { name: 'Add E-Gift Card Code' });
  await code.fill('PIER-25');
  // The first answer is still held back, so the second click falls into an open request.
  await page.getByRole('button', { name: /^Redeem/ }).dblClick();
  answer(success('$25 is yours'));
  await expect.element(page.getByText('$25 is yours')).toBeVisible();
  await expect.element(code).toHaveValue('');
  // An empty field makes the button aria-disabled but not disabled, so it can keep the focus.
  await expect.element(page.getByRole('button', { name: 'Redeem' })).toHaveFocus();
  expect(sent('redeem.json')).toBe(1);
  // The customer is refreshed without being waited for, hence the poll.
  await expect.poll(() => sent('full_info.json')).toBe(1);

  vi.spyOn(console, 'error').mockImplementation(() => undefined);
  await code.fill('PIER-25');
  await page.getByRole('button', { name: 'Redeem' }).click();
  await expect.element(page.getByText('This gift code has been used.')).toBeVisible();
  await code.fill('PIER-2');
  await expect.element(page.getByText('This gift code has been used.')).not.toBeInTheDocument();
});

it('offers another try when the cards could not be loaded', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
  // The function below reads this variable at each request, so a new value changes the next
  // answer.
  let answer = refusal('Closed for today');
  recordRequests(() => answer);
  show(GiftCardsComponent);
  await expect.element(page.getByText('Failed to fetch gift cards')).toBeVisible();
  // The load succeeds, but its one card is disabled, which leaves nothing to offer.
  answer = success({ gift_cards: [fixed(75, false)], enabled: true });
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect.element(page.getByRole('heading', { name: 'There are no available gift cards' })).toBeVisible();
});
