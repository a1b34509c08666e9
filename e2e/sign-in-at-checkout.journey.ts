/*
 * Signs people in halfway through a checkout and checks that the order stays theirs. On a small
 * touch screen, a cart from another store must not push itself forward, neither after the sign-in
 * nor on the way back. For a guest, address and note must outlast the change to an account, while
 * what marked him as a guest must not be sent.
 */
import { signInWith } from './shopper';
import { expect, test } from './store';

test.describe('on a small phone', () => {
  test.use({ viewport: { width: 360, height: 740 }, hasTouch: true });

  test('whoever signs in at the checkout stands before what he has chosen, and Back sells him nothing else', async ({
    page,
  }) => {
    const payFor = (name: string) => page.getByRole('main').getByRole('link', { name });
    // An older cart waits at another store, which the server lists first.
    await page.request.post('/cart', { form: { product_id: '6101', option_id: '610111' } });
    await page.goto('/product/casa-velluro-rosso-della-soglia/6102?store=4102');
    // The server's page may show the button before its code has arrived, and an early tap could be
    // lost.
    await page.waitForLoadState('networkidle');
    await page.getByRole('button', { name: 'Add To Cart' }).first().tap();
    const panel = page.getByRole('dialog', { name: 'Shopping Cart' });
    await panel.getByRole('button', { name: 'Checkout' }).first().tap();
    await signInWith(page.getByRole('main'));
    const firstStep = page.getByRole('button', { name: 'How would you like to get your order?' }).first();
    // Focus and view are checked separately, since on so low a screen a focused step could still
    // lie outside.
    await expect(firstStep).toBeFocused();
    await expect(firstStep).toBeInViewport();
    await expect(payFor('Casa Velluro Rosso della Soglia')).toBeVisible();
    await page.getByRole('button', { name: /^I'll pick it up from Pellworth Cellars Mill Park/ }).tap();
    await page.getByRole('button', { name: 'Pay', exact: true }).tap();
    await expect(page.getByRole('heading', { name: /we've received your/i })).toBeVisible();

    await page.goBack();
    // The older cart still has its bottle, yet the checkout must show itself empty and not offer
    // that one for payment.
    await expect(page.getByText('Please add products to your cart')).toBeInViewport();
    await expect(page.getByRole('button', { name: 'Pay', exact: true })).toHaveCount(0);
  });
});

test('a guest’s order still goes to his aunt once he has signed in', async ({ page }) => {
  await page.goto('/?site=guests');
  await page.request.post('/cart', { form: { product_id: '6101', option_id: '610111' } });
  await page.goto('/checkout');
  await page.getByRole('button', { name: 'Continue as Guest' }).click();
  // He is a guest from here on; address and note are entered before the email that leads to the
  // sign-in.
  await expect(page.getByRole('heading', { name: 'Your Contact Details' })).toBeFocused();
  await page.getByText('Deliver it').click();
  await page.getByLabel('Address', { exact: true }).fill('12 weir');
  await page.getByRole('option').first().click();
  await expect(page.getByRole('heading', { name: 'Your Delivery Address' })).toBeVisible();
  await page.getByPlaceholder(/^Order notes/).fill('For Aunt May');
  await page.getByLabel('Email Address').fill('nora@pellworth.example');
  const dialog = page.getByRole('dialog', { name: "Confirm it's you" });
  await dialog.getByRole('button', { name: 'Send me the code' }).click();
  await dialog.getByLabel('Verification code').fill('214365');
  await page.keyboard.press('Enter');
  await expect(page.getByRole('button', { name: /^To 12 Weir Street/ })).toBeVisible();
  // The method is compared too, so that only the order itself is caught.
  const sent = page.waitForRequest((request) => request.method() === 'POST' && request.url().endsWith('/transactions'));
  await page.getByRole('button', { name: 'Pay', exact: true }).click();
  const order = (await sent).postDataJSON() as { customer: { address: object } };
  expect(order).toMatchObject({
    customer: { address: { street_address: '12 Weir Street' } },
    order: { order_note: 'For Aunt May' },
  });
  // Both mean something only while he is a guest.
  expect(order.customer.address).not.toHaveProperty('id');
  // The matching above ignores additional fields, so their absence needs checks of its own.
  expect(order).not.toHaveProperty('guest_customer_token');
  await expect(page.getByRole('heading', { name: /we've received your/i })).toBeVisible();
});
