/*
 * Walks one trade customer through the life of a bank account, in the profile and at the checkout:
 * enter it, have a small charge made to it, prove ownership by typing the charged amount, and pay
 * an order with it. The steps build on each other, since the order is paid with the account just
 * verified, which is recognised by its last digits, 4321.
 */
import { signIn } from './shopper';
import { expect, test } from './store';

test('a bar connects a bank account, proves that it is its own, and pays with it', async ({ page }) => {
  test.slow();
  await page.setViewportSize({ width: 360, height: 740 });
  await signIn(page, 'theo@lanternroom.example');
  await page.goto('/?site=trade');
  await page.goto('/profile');
  await page.getByRole('button', { name: 'PROFILE', exact: true }).click();
  await page.getByRole('button', { name: 'Billing' }).click();
  await page.getByRole('button', { name: 'Banking' }).click();
  await page.getByRole('button', { name: 'Continue' }).click();
  // Labels must match exactly: a loose match for 'Bank Account Number *' would also find the field
  // that confirms it, and two matches make fill fail.
  for (const [label, text] of Object.entries({
    'Principal Name *': 'Theo Brandt',
    'Bank Account Number *': '000123454321',
    'Routing Number *': '021000021',
    'Confirm Bank Account Number *': '000123454321',
    'Confirm Routing Number *': '021000021',
    'Street Address*': '3 Quay Row',
    'City*': 'Ellery Harbor',
    'State*': 'NY',
    'Zip Code*': '10987',
    'Phone Number': '(914) 555-0121',
  })) {
    await page.getByRole('textbox', { name: label, exact: true }).fill(text);
  }
  await page.getByRole('button', { name: 'Save' }).click();

  const charges: string[] = [];
  page.on('request', (request) => {
    if (request.url().includes('/owner_verification')) charges.push(request.url());
  });
  await page.getByRole('checkbox', { name: /I agree/ }).check();
  // A double click must still send one request, which the list of charges counts.
  await page.getByRole('button', { name: 'Verify' }).dblclick();
  const account = page.getByRole('group', { name: 'Payment method' }).filter({ hasText: '4321' });
  await account.getByRole('button', { name: 'Submit verification' }).click();
  expect(charges).toHaveLength(1);

  const [amount, submit] = [page.getByRole('textbox'), page.getByRole('button', { name: 'Submit' })];
  await amount.last().fill('3.70');
  await amount.last().press('Tab');
  // 3.70 has the digits of the right amount in the wrong place and can't be submitted; 0.37 is
  // taken.
  await expect(submit).toBeDisabled();
  await amount.last().fill('0.37');
  await submit.click();
  await expect(account.getByRole('img', { name: /^Verified at/ })).toBeVisible();

  await page.goto('/checkout');
  await page.getByRole('button', { name: /^Payment: Visa/ }).click();
  await page.getByRole('button', { name: 'Pay with ACH Direct Debit ending in 4321' }).click();
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByRole('button', { name: /^Payment: ACH Direct Debit \*\*\*\* 4321/ })).toBeVisible();
  await page.getByRole('button', { name: 'Place Order' }).click();
  await expect(page.getByRole('heading', { name: /we've received your/i })).toBeVisible();
});
