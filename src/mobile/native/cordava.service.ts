import { Injectable, inject } from '@angular/core';
import { MessageService } from '../../kit/messages/message.service';
import { safeAddress } from '../../shared/leave-page';
import { Logger } from '../../shared/logger';
import { type Barcode, nativeBridge } from '../../shared/native-bridge';
import { settings } from '../../shared/settings';
import { brightness, darkened } from './status-bar-colour';

/** What some plugins need before the app may go on. */
const SETTLING_MS = 1000;
const CLEAR_SESSION = 'clearsessioncache=yes';
const CLEAR_CACHE = 'clearcache=yes';
const IN_SCAN_AREA = 'Place a barcode inside the scan area';

const wait = (ms: number) => new Promise<void>((resolve) => setTimeout(resolve, ms));

/** The app's one way to the phone. In a browser nothing happens, and every question is answered with no. */
@Injectable({ providedIn: 'root' })
export class CordavaService {
  private readonly messages = inject(MessageService);

  hasNativeBridge(): boolean {
    return nativeBridge() !== undefined;
  }

  isPhone(): boolean {
    return this.hasNativeBridge();
  }

  isIos(): boolean {
    return this.isPlatform('ios');
  }

  isAndroid(): boolean {
    return this.isPlatform('android');
  }

  isPlatform(name: string): boolean {
    return nativeBridge()?.device?.platform?.toLowerCase() === name.toLowerCase();
  }

  deviceInfo() {
    const device = nativeBridge()?.device;
    if (!device) return undefined;
    const { isVirtual, model, serial, manufacturer, phonegap, platform, version } = device;
    const known = Object.entries({ isVirtual, model, serial, manufacturer, phonegap, platform, version });
    return Object.fromEntries(known.filter(([, value]) => value !== undefined)) as typeof device;
  }

  /** Prepares the phone for the app, at the start and after each change of store, and then calls back. */
  initNativeBridge(callback: () => void): false | undefined {
    const bridge = nativeBridge();
    if (!bridge) {
      Logger.error('[CordavaService] The native bridge cannot be found');
      return false;
    }
    Logger.log('[CordavaService] Setting up the native bridge');
    bridge.analytics?.setEnabled?.(true);
    bridge.analytics?.setCurrentScreen('Home');
    this.setStatusBar();
    this.disableKeyboardScroll(true);
    this.hideKeyboardAccessoryBar(false);
    setTimeout(callback, SETTLING_MS);
    return undefined;
  }

  hideSplash(): void {
    nativeBridge()?.splash?.hide();
  }

  /** Screens keep their fields in view themselves; where a prompt opens, the page has to do it. */
  disableKeyboardScroll(disable: boolean): void {
    nativeBridge()?.keyboard?.disableScroll(disable);
  }

  hideKeyboardAccessoryBar(hide: boolean): void {
    nativeBridge()?.keyboard?.hideAccessoryBar(hide);
  }

  /** Calls back with what was scanned, and not at all when nothing was. */
  async scanBarcode(callback: (found: Barcode) => void): Promise<void> {
    if (this.isIos()) await this.messages.Alert(IN_SCAN_AREA);
    const found = (barcode: Barcode): void => {
      if (barcode.cancelled) Logger.log('The user canceled the barcode scan.');
      else callback(barcode);
    };
    nativeBridge()?.scanner?.scan(
      {
        preferFrontCamera: false,
        showFlipCameraButton: true,
        prompt: IN_SCAN_AREA,
        formats: 'UPC_E,UPC_A,EAN_8,EAN_13',
      },
      found,
      (failure) => Logger.error('Scanning failed: ', failure),
    );
  }

  /** Leads the way to an address, turn by turn. */
  openMap(destination: string, options: { readonly destinationName: string; readonly startName: string }): void {
    nativeBridge()?.navigation?.navigate(destination, options);
  }

  /**
   * Other pages open above the app, or in the phone's own browser. None of them may clear what the others have stored,
   * since somebody may be signed in there.
   */
  serveWindows(): void {
    const browser = nativeBridge()?.browser;
    if (!browser) return;
    window.open = (address, target = '_blank', options = '') => {
      const safe = safeAddress(address);
      const kept = options.replace(CLEAR_SESSION, '').replace(CLEAR_CACHE, '');
      return safe ? (browser.open(safe, target, kept) as Window) : null;
    };
  }

  /** Keeps the present session on the phone. Without it, a closed app would forget who is signed in. */
  persistCookies(): void {
    const cookies = nativeBridge()?.cookies;
    if (!cookies) return;
    try {
      Logger.log('Persisting cookies to the device');
      cookies.flushCookies();
    } catch (failure) {
      Logger.error('Failed persisting cookies to the device', failure);
    }
  }

  /** The phone's part of a sign-out: nothing of the session stays, neither in windows nor on the phone. */
  async logoutUser(): Promise<void> {
    await wait(100);
    const hidden = nativeBridge()?.browser?.open('', '_blank', `${CLEAR_SESSION},${CLEAR_CACHE},hidden=yes`);
    if (hidden) setTimeout(() => hidden.close(), 100);
    this.persistCookies();
    await wait(SETTLING_MS);
  }

  private setStatusBar(): void {
    const statusBar = nativeBridge()?.statusBar;
    const colour = settings.appStatusBarColour;
    if (this.isIos()) {
      statusBar?.overlayWebView(true);
      statusBar?.setText(brightness(colour) >= 128 ? 'dark' : 'light');
    } else if (this.isAndroid()) statusBar?.setBackground(darkened(colour, 5));
  }
}
