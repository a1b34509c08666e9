/*
 * Imports the cart page's entry beside a cart that never finishes starting, and waits for the
 * screening script.
 */
import { expect, it, onTestFinished, vi } from 'vitest';
import { settings } from '../../shared/settings';

it("brings the script of the fraud screening to the cart's page, whether the cart has started or not", async () => {
  const { ostrelWidget } = window;
  const fraudScript = 'data:text/javascript,//screening';
  onTestFinished(() => {
    window.ostrelWidget = ostrelWidget;
    Object.assign(settings, { fraudScript: '' });
  });
  // Has to precede the import, because the entry reads the setting once, while it loads.
  Object.assign(settings, { fraudScript });
  const ostrelCart = vi.fn(() => new Promise<void>(() => undefined));
  window.ostrelWidget = { utils: { syncSDKParams: () => Promise.resolve() }, startModule: { ostrelCart } } as never;
  await import('./cart-page');
  // The entry's own delay of 1000 ms would use up the default patience of `waitFor`.
  await vi.waitFor(() => expect(document.head.querySelector(`script[src="${fraudScript}"]`)).not.toBeNull(), 5000);
  expect(ostrelCart).toHaveBeenCalledOnce();
});
