import type { Locator } from 'vitest/browser';

/** Two taps that a busy phone takes one after the other, before it has drawn what the first one did. */
export async function tapTwice(target: Locator): Promise<void> {
  // Waits until it can be tapped.
  await target.click({ trial: true });
  const element = target.element() as HTMLElement;
  element.click();
  element.click();
}
