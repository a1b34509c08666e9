/*
 * Signs people in and out, and ends their sessions at awkward moments. The first tests call the
 * page's own customerManager for three kinds of user and look at the cart across reloads. The
 * second group signs in by a plain form request, has one kind of request answered as if the
 * session had ended, and goes through the dialog that asks again; what was typed or chosen before
 * must survive, unless somebody else signs in. The last test sends a form from a foreign page.
 */
import type { Page } from 'playwright/test';
import type { CartManager } from '../src/core/cart/cart-manager';
import type { CustomerManager, EntityUserType } from '../src/core/customer/customer-manager';
import { serve } from './merchant-page';
import { signIn as signInByForm } from './shopper';
import { expect, test } from './store';

/**
 * The property is optional because it is missing until the page's scripts have run. Whoever reads
 * it with "!" must have gone through openStore first.
 */
type Published = Window & { ostrelElements?: { cartManager: CartManager; customerManager: CustomerManager } };

/**
 * The name is looked for in the greeting and is also the key into USER_TYPES; a kind without an
 * entry there signs in on the store's ordinary site.
 */
const KINDS = [
  { who: 'a shopper', name: 'Nora', email: 'nora@pellworth.example', path: 'users/customer/sign_in' },
  { who: 'a bar owner', name: 'Theo', email: 'theo@lanternroom.example', path: 'users/sign_in' },
  { who: 'a sales representative', name: 'Imani', email: 'imani@northgate.example', path: 'distributor_users/sign_in' },
];

/** Business users sign in at the distributor's site, as the kind that its login page remembers. */
const USER_TYPES: Readonly<Record<string, EntityUserType>> = { Theo: 'merchant_app_user', Imani: 'distributor_user' };

/**
 * A loaded page isn't enough: while the elements are unpublished the expression is undefined, and
 * the wait goes on until the cart is ready as well.
 */
const openStore = async (page: Page, address: string): Promise<void> => {
  await page.goto(address);
  await page.waitForFunction(() => (window as Published).ostrelElements?.cartManager.isCartReady);
};

/**
 * Runs inside the page, which can't see this file's variables, so they travel as one serialized
 * tuple. The first value that the sign-in emits settles the promise, an error rejects it and fails
 * the test, and the record is then handed on for the steps that follow a sign-in.
 */
const signIn = (page: Page, email: string, password: string, userType?: EntityUserType) =>
  page.evaluate(
    async ([address, secret, type]) => {
      const { customerManager } = (window as Published).ostrelElements!;
      // Has to come before signIn, which isn't told the kind itself.
      if (type) customerManager.storeUserType(type);
      const user = customerManager.signIn(address, secret, window.qzGlobalConfig!.merchantId);
      const record = await new Promise<object>((resolve, reject) => user.subscribe({ next: resolve, error: reject }));
      await customerManager.afterCustomerSignIn(record as Record<string, unknown>);
    },
    [email, password, userType] as const,
  );

for (const { who, name, email, path } of KINDS) {
  test(`${who} signs in, finds the cart again after a reload, and signs out`, async ({ page, platform }) => {
    const greeting = page.getByText(`Hi, ${name}`);
    const cartCount = () =>
      page.evaluate(() => (window as Published).ostrelElements!.cartManager.totalNumberOfItemsInCart());
    await openStore(page, USER_TYPES[name] ? '/?site=trade' : '/');

    // The paths can't be mistaken for each other: "/api/v1/users/sign_in" is part of neither
    // "/api/v1/users/customer/sign_in" nor "/api/v1/distributor_users/sign_in".
    const asked = page.waitForRequest((request) => request.url().includes(`/api/v1/${path}`));
    await signIn(page, email, platform.platform.settings.samplePassword, USER_TYPES[name]);
    await asked;
    await expect(greeting).toBeVisible();

    await openStore(page, '/shop');
    // The cart may hold something already, so only its growth is compared.
    const before = await cartCount();
    const saved = page.waitForResponse(/update_carts/);
    await page.getByRole('button', { name: 'Add to Cart' }).first().click();
    // Without this wait the next navigation could break off the saving, and the reload would find
    // the old cart.
    await saved;
    await openStore(page, '/');
    await expect(greeting).toBeVisible();
    await expect.poll(cartCount).toBeGreaterThan(before);

    // With void, evaluate gets nothing to wait for or to pass back; the link that appears tells
    // when he is out. The second look, after a reload, shows that the server has forgotten him
    // too.
    await page.evaluate(() => void (window as Published).ostrelElements!.customerManager.signOut());
    await expect(page.getByRole('link', { name: 'Login/Sign Up' })).toBeVisible();
    await openStore(page, '/');
    await expect(page.getByRole('link', { name: 'Login/Sign Up' })).toBeVisible();
  });
}

test.describe('whose session ends while he types', () => {
  // Filling a field also focuses it, so each Enter goes to the step just filled. Returns once the
  // dialog is hidden, when the page below can be used again.
  const signInAgain = async (page: Page, email: string) => {
    const dialog = page.getByRole('dialog', { name: 'Please sign in again' });
    await dialog.getByRole('button', { name: 'Continue with Email' }).click();
    await dialog.getByLabel('Email').fill(email);
    await page.keyboard.press('Enter');
    await dialog.getByLabel('Password').fill('corkscrew-21');
    await page.keyboard.press('Enter');
    await expect(dialog).toBeHidden();
  };

  test('signs in above the checkout, and orders as he was about to', async ({ page, trouble }) => {
    await signInByForm(page);
    await page.context().request.post('/cart', { form: { product_id: '6101', option_id: '610111' } });
    await page.goto('/checkout');
    await page.getByRole('button', { name: /I'll pick it up/ }).click();
    await page.getByRole('button', { name: /^Add note to the store/ }).click();
    await page.getByPlaceholder(/^Order notes/).fill('Ring twice');
    const pay = page.getByRole('button', { name: 'Pay', exact: true });
    await expect(pay).toBeEnabled();
    // Set up only now, so that everything before the payment still runs within a living session.
    await trouble('post transactions', 'ended');
    await pay.click();
    await signInAgain(page, 'nora@pellworth.example');
    // Listens only after the new sign-in, so it can't catch the order that was refused. The note
    // in the one it does catch was typed before the session ended.
    const ordered = page.waitForRequest((request) => request.url().endsWith('/transactions'));
    await pay.click();
    expect((await ordered).postDataJSON()).toMatchObject({ order: { order_note: 'Ring twice' } });
    await expect(page).toHaveURL(/\/order-confirmation/);
  });

  test('saves his address in a form that no longer asks him to sign in', async ({ page, trouble }) => {
    await signInByForm(page);
    await page.goto('/profile?section=addresses');
    await page.getByRole('button', { name: 'Add new address' }).click();
    await page.getByLabel("Enter recipient's address").fill('12 weir');
    await page.getByRole('option').first().click();
    await trouble('post *address*', 'ended');
    const save = page.getByRole('button', { name: 'Save Address' });
    await save.click();
    await signInAgain(page, 'nora@pellworth.example');
    await expect(save).toBeEnabled();
    await expect(page.getByText('Please sign in first.')).toHaveCount(0);
    // The address isn't entered again: the form must still hold it from before the dialog.
    await save.click();
    await expect(page.getByText(/^12 Weir Street, Ellery/)).toBeVisible();
  });

  test('finds his cart again, which looks empty without him', async ({ page, trouble }) => {
    await signInByForm(page);
    await page.context().request.post('/cart', { form: { product_id: '6101', option_id: '610111' } });
    await openStore(page, '/cart');
    await trouble('get */open_carts', 'ended');
    // Stands for a network that has come back, upon which the page is expected to ask for its
    // carts again and so to meet the ended session.
    await page.evaluate(() => window.dispatchEvent(new Event('online')));
    await expect(page.getByText('You have no items in cart')).toBeVisible();
    // Whoever closes the question learns where his cart is.
    await page.getByRole('dialog').getByRole('button', { name: 'Close' }).click();
    await page.getByRole('link', { name: 'Log in' }).click();
    await signInAgain(page, 'nora@pellworth.example');
    await expect(page.getByText('Orrowby Estate Pinot Noir')).toBeVisible();

    // This time the session is found to have ended while the page loads, not in the middle of its
    // use.
    await trouble('get users/customer/current*', 'ended');
    await openStore(page, '/checkout');
    await expect(page.getByText('Log in to see your cart')).toBeVisible();
  });

  test('gets no bottle too many for a "+" that came too late', async ({ page, trouble, consoleErrors }) => {
    await signInByForm(page);
    await page.context().request.post('/cart', { form: { product_id: '6101', option_id: '610111' } });
    await openStore(page, '/cart');
    await trouble('post */update_carts*', 'ended');
    const more = page.getByRole('button', { name: 'Increase quantity' });
    await more.click();
    await signInAgain(page, 'nora@pellworth.example');
    await more.click();
    // One bottle, and one more for the second click. Had the first click been carried out after
    // the sign-in as well, this would be 3.
    await expect(page.locator('[data-hook=qz-shopping-cart-counter]')).toHaveText('2');
    // Empties the very array that the fixture handed out; assigning a new one would leave that
    // untouched.
    consoleErrors.length = 0;
  });

  test('leaves nothing to somebody else who signs in there', async ({ page, trouble }) => {
    await signInByForm(page);
    await page.goto('/profile?section=my_details');
    const name = page.getByLabel('Name *');
    await name.fill('Nora Vale');
    await trouble('post users/customer*', 'ended');
    await name.press('Enter');
    // Another person's sign-in must load the page afresh. Listening starts before it, since the
    // load may come while the dialog is still closing.
    const opened = page.waitForEvent('load');
    await signInAgain(page, 'priya@pellworth.example');
    await opened;
    await expect(name).toHaveValue('Priya Raman');
  });
});

test('a form on another site can do nothing for whoever is signed in here', async ({
  page,
  platform,
  consoleErrors,
}) => {
  // The other host name makes the form's page a different site from the store to which the form is
  // sent.
  const foreign = `${platform.merchantAddress.replace('localhost', '127.0.0.1')}/prize`;
  await serve(page, foreign, `<form method="post" action="${platform.address}/cart"><button>Win</button></form>`);
  await page.goto(foreign);
  await page.getByRole('button').click();
  await expect(page.getByText('belongs to another site')).toBeVisible();
  consoleErrors.length = 0;
});
