/*
 * Uses the shop's elements as the scripts of a page would, through the global loader that hands
 * out parts by name. One journey builds a category menu by hand and listens for its choice, the
 * other calls members of a part on the phone app's page. Functions run in the browser, and just
 * plain data passes between it and the test.
 */
import type { Page } from 'playwright/test';
import { signIn } from './shopper';
import { expect, test } from './store';

type Part = Record<string, (...given: unknown[]) => unknown>;

/** What a script of the page does: it asks for a part by name, and calls one of its members. */
const callPart = (page: Page, name: string, member: string, ...given: readonly unknown[]) =>
  page.evaluate(
    async ([name, member, given]) => {
      const { ostrelElements } = window as unknown as { ostrelElements: { load(name: string): Promise<Part> } };
      // Called as a member of the loaded part, so that the method finds its own object in this.
      return (await ostrelElements.load(name))[member]!(...given);
    },
    [name, member, given] as const,
  );

test("a page's script shows a store's categories, and hears what is chosen", async ({ page }) => {
  await page.goto('/');
  // Not awaited yet: the promise settles when something is chosen, which the clicks below have to
  // bring about first.
  const told = page.evaluate(async () => {
    const { ostrelElements } = window as unknown as {
      ostrelElements: { load(name: string): Promise<new () => HTMLElement> };
    };
    const menu = new (await ostrelElements.load('categories-browser'))();
    // The merchant is set before the element enters the document, so it is known when the menu is
    // connected.
    menu.setAttribute('merchant-id', '4101');
    document.querySelector('main')!.prepend(menu);
    // A promise keeps its first value. Had the click on Wine sent the event too, its query would
    // have been the answer instead of the one for Sparkling.
    return new Promise((choose) =>
      menu.addEventListener('onMenuItemClick', (event) =>
        choose((event as CustomEvent<{ query: unknown }>).detail.query),
      ),
    );
  });
  const menu = page.getByRole('navigation', { name: 'Categories' });
  await menu.getByText('Wine').click();
  await menu.getByText('Sparkling').click();
  expect(await told).toEqual({ basic_category: ['sparkling'] });
});

test('a script of the phone app offers to delete the account, which signs the customer out', async ({ page }) => {
  await signIn(page, 'sam@pellworth.example');
  await page.goto('/store_mobile.html');
  // A visible button for the cart shows that the page's elements are working before one of them is
  // called from outside.
  await expect(page.getByRole('button', { name: /add .*to cart/i }).first()).toBeVisible();
  await callPart(page, 'CustomerController', 'showDeleteCustomer');
  await page.getByRole('button', { name: 'Yes, delete my account' }).click();
  await expect(page.getByRole('dialog')).toContainText('Your account has been deleted.');
  await page.getByRole('button', { name: 'Go back to home page' }).click();
  await expect(page.getByRole('dialog')).toBeHidden();
  // Deleting the account also ends the session, so the part no longer reports a customer as ready.
  expect(await callPart(page, 'CustomerController', 'isReady')).toBe(false);
});
