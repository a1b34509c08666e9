import { nativeBridge } from '../../shared/native-bridge';
import { localStore } from '../../shared/storage';

declare global {
  interface Window {
    __QZ_MOBILE_APP_BOOTSTRAP__?: () => void;
  }
}

const FORGET_STORE = '?clear-local-storage';
const widget = window.ostrelWidget!;

let hasStarted = false;

/** Some bridges report more than once that they are ready. */
function start(): void {
  if (hasStarted) return;
  hasStarted = true;
  if (document.URL.endsWith(FORGET_STORE)) localStore.remove('current_merchant');
  void widget.startModule!['starter']!();
}

/** In the phone, the plugins come first; in a browser there are none to wait for. */
window.__QZ_MOBILE_APP_BOOTSTRAP__ = () => {
  const bridge = nativeBridge();
  if (!bridge?.whenReady) return start();
  bridge.whenReady(() => {
    if (bridge.platform?.toLowerCase() === 'ios') document.body.classList.add('platform-ios');
    start();
  });
};

// Everything that the app shows of its own lies beside its page.
widget.hostName = '.';
window.__QZ_MOBILE_APP_BOOTSTRAP__();
