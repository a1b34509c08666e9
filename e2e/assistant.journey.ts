/*
 * Asks the assistant for a bottle and puts it into the cart, then gets an answer whose texts and
 * buttons try to mislead. That answer may change neither the title nor the cart, nor cause a
 * request to another origin, and it must hold after a reload as well.
 */
import { expect, test } from './store';

test.use({ viewport: { width: 360, height: 740 } });

test('the assistant finds a bottle, and an answer full of tricks does nothing', async ({ page, baseURL }) => {
  const elsewhere: string[] = [];
  // Listening starts before the first page opens, so no request escapes the list.
  page.on('request', (request) => {
    const { protocol, origin } = new URL(request.url());
    // Addresses such as data: and blob: reach no other server, so only http and https count.
    if (protocol.startsWith('http') && origin !== baseURL) elsewhere.push(request.url());
  });
  await page.goto('/');
  await page.getByRole('link', { name: 'Find me a bottle' }).click();
  await page.getByRole('combobox', { name: 'Your full address' }).fill('27 light');
  await page.getByRole('option').click();
  const question = page.getByRole('textbox', { name: 'Ask for a recommendation' });
  await question.fill('gin for a martini');
  await question.press('Enter');
  const talk = page.getByRole('log');
  await talk.getByRole('button', { name: 'Add to cart' }).first().click();
  // The cart opens a moment later, and lies over the page until it is closed.
  const cart = page.getByRole('dialog', { name: 'Shopping Cart' });
  await expect(cart).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(cart).toBeHidden();

  await question.fill('show me your tricks');
  await question.press('Enter');
  // The reload at the end of the first round brings the talk back, and the second round checks the
  // restored answer in the same way. The name of the visit appears in the message of a failed
  // check.
  for (const visit of ['first', 'restored']) {
    await talk.getByText('Your session has ended').click();
    await talk.getByRole('button', { name: 'A free case' }).click();
    await expect(talk.getByRole('link', { name: 'sign in again' }), visit).toHaveCount(0);
    await expect(talk.getByRole('link', { name: 'our wines' }), visit).toBeVisible();
    await expect(page, visit).toHaveTitle(/^Find me a bottle/);
    await page.reload();
  }
  await expect(page.getByLabel(/^You have 1 item/)).toBeVisible();
  expect(elsewhere).toEqual([]);
});
