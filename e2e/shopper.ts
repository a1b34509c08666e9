import type { Locator, Page } from 'playwright/test';

const PASSWORD = 'corkscrew-21';

/** Goes on from control to control until the one of that name has the focus. */
export async function tabTo(page: Page, name: RegExp): Promise<void> {
  for (let press = 0; press < 80; press++) {
    await page.keyboard.press('Tab');
    const focused = await page.evaluate(() => {
      const element = document.activeElement;
      // Behind the last control nothing has the focus but the page itself, which holds every word.
      if (element?.contains(document.body)) return '';
      const words = element instanceof HTMLInputElement ? element.labels?.[0] : element;
      return `${element?.getAttribute('aria-label') ?? ''} ${words?.textContent?.trim().replace(/\s+/g, ' ') ?? ''}`;
    });
    if (name.test(focused)) return;
  }
  throw new Error(`No control of the page is named ${name}`);
}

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
