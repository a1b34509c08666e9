import { expect, type Locator, type Page } from 'playwright/test';
import { elementSources } from '../build/element-files';

const PASSWORD = 'corkscrew-21';

/** When a typed card expires, as its field wants it: in September, three years from now. */
export const EXPIRY = `09${String(new Date().getFullYear() + 3).slice(-2)}`;

/**
 * Opens a page and waits until it has all that it loads by itself: the code of elements that it doesn't show comes last. A
 * quiet line is no sign of that, since a busy machine may still be thinking.
 */
export async function openFully(page: Page, address: string): Promise<void> {
  await page.goto(address);
  const tags = elementSources().map(({ tag }) => `qz-elements.${tag}`);
  await page.waitForFunction((all) => all.every((tag) => customElements.get(tag)), tags, { timeout: 60_000 });
}

/** Goes on from control to control until the one of that name has the focus. It may still have to come. */
export async function tabTo(page: Page, name: RegExp): Promise<void> {
  const next = async () => {
    await page.keyboard.press('Tab');
    return page.evaluate(() => {
      const element = document.activeElement;
      // Behind the last control nothing has the focus but the page itself, which holds every word.
      if (element?.contains(document.body)) return '';
      const words = element instanceof HTMLInputElement ? element.labels?.[0] : element;
      return `${element?.getAttribute('aria-label') ?? ''} ${words?.textContent?.trim().replace(/\s+/g, ' ') ?? ''}`;
    });
  };
  await expect.poll(next, { message: 'the control with the focus', intervals: [0], timeout: 30_000 }).toMatch(name);
}

/** Clicks what closes its own window, which may be gone before the browser has confirmed the click. */
export async function clickLast(button: Locator): Promise<void> {
  await button.click().catch((failure: Error) => {
    if (!button.page().isClosed()) throw failure;
  });
}

export const cartCount = (page: Page): Locator => page.locator('[data-hook="qz-shopping-cart-counter"]');

export async function signIn(page: Page, email = 'nora@pellworth.example'): Promise<void> {
  await page.context().request.post('/login', { form: { email, password: PASSWORD } });
}

/** Signs in where a page asks for it. */
export async function signInWith(form: Locator, email = 'nora@pellworth.example'): Promise<void> {
  await form.getByRole('button', { name: 'Continue with Email' }).click();
  await form.getByLabel('Email').fill(email);
  await form.getByRole('button', { name: 'Next' }).click();
  await form.getByLabel('Password').fill(PASSWORD);
  await form.getByRole('button', { name: 'Sign In' }).click();
}
