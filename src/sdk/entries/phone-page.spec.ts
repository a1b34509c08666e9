/*
 * Checks that a bridge which calls its ready callback twice still leads to a single start of the
 * app.
 */
import { expect, it, onTestFinished, vi } from 'vitest';

it('starts one app, however often the bridge says that it is ready', async () => {
  const { ostrelWidget, ostrelNativeBridge } = window;
  onTestFinished(() => void Object.assign(window, { ostrelWidget, ostrelNativeBridge }));
  const starter = vi.fn(() => Promise.resolve());
  const whenReady = (callback: () => void) => [1, 2].forEach(callback);
  Object.assign(window, { ostrelWidget: { startModule: { starter } }, ostrelNativeBridge: { whenReady } });
  // Imported only now, because the module reads the widget and boots while it loads: both fakes
  // must already be on the window.
  await import('./phone-page');
  expect(starter).toHaveBeenCalledOnce();
});
