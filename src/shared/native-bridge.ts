type Callback = (answer: unknown) => void;

/** A push message as the phone delivers it: each system has names of its own. */
export interface PushMessage {
  readonly notification_group_id?: string;
  /** As Apple's phones deliver it: the alert is a record, or its text alone. */
  readonly aps?: { readonly alert?: object | string; readonly picture?: string };
  readonly title?: string;
  readonly message?: string;
  readonly picture?: string;
  /** A list, or its JSON text. */
  readonly actions?: unknown;
  readonly [key: string]: unknown;
}

/** Push messages. Each answer comes in a later turn, and some more than once. */
export interface PushPlugin {
  hasPermission(answer: (granted: boolean) => void): void;
  /** Shows the system's own question. */
  askPermission(answer: (granted: boolean) => void): void;
  getToken(success: (token: string) => void, failure: Callback): void;
  /** The token of the phone's maker, on phones that have one. */
  getApnsToken(success: (token: string) => void, failure: Callback): void;
  onTokenRefresh(success: (token: string) => void, failure: Callback): void;
  onApnsToken(success: (token: string) => void, failure: Callback): void;
  onMessage(success: (message: PushMessage) => void, failure: Callback): void;
  setBadgeNumber(count: number): void;
  clearAllNotifications(): void;
  unregister(success: Callback, failure: Callback): void;
}

/** The phone's own sheet, in which its owner agrees to a payment. */
export interface ApplePayPlugin {
  initialize(clientToken: string, success: Callback, failure: Callback): void;
  /** Gives the payment's nonce. When the sheet is closed, the failure says `cancelled`. */
  paymentRequest(
    options: {
      readonly itemName: string;
      readonly paymentReceiver: string;
      /** Plain digits, with a point before the cents. */
      readonly amount: string;
      readonly countryCode: string;
      readonly currency: string;
      readonly merchantIdentifier: string;
    },
    success: (nonce: string) => void,
    failure: Callback,
  ): void;
}

export interface Barcode {
  readonly text: string;
  readonly cancelled?: boolean;
}

export interface ScannerOptions {
  readonly preferFrontCamera: boolean;
  readonly showFlipCameraButton: boolean;
  readonly prompt: string;
  readonly formats: string;
}

/**
 * The phone's plugins, as far as the app uses them. A phone may lack any of them.
 *
 * The phone also tells the page by events on `document`: `backbutton` when its Back button is pressed, `offline` and
 * `online` when the network goes and comes.
 *
 * When somebody taps a push message outside the app, or a link that leads into it, the phone calls the function that
 * `window.push` has for it by the name of the action, with the message or with a record like it:
 * `window.push.openProduct({ additionalData: { actions: [{ callback: 'push.openProduct', params: { id: '6101' } }] } })`.
 * `window.push` is there once the app has started, after `whenReady` has called back. Until then the shell waits and asks
 * again; from then on the app itself waits until it has opened its store.
 */
export interface NativeBridge {
  /** Calls back when the plugins can be used, at once if they can already. */
  readonly whenReady?: (ready: () => void) => void;
  readonly platform?: string;
  /** The phone and its system. */
  readonly device?: {
    readonly isVirtual?: boolean;
    readonly model?: string;
    readonly serial?: string;
    readonly manufacturer?: string;
    readonly phonegap?: string;
    readonly platform?: string;
    readonly version?: string;
  };
  readonly splash?: { hide(): void };
  readonly exitApp?: () => void;
  readonly statusBar?: {
    /** Whether the page lies under it. */
    overlayWebView(over: boolean): void;
    setText(shade: 'dark' | 'light'): void;
    setBackground(colour: string): void;
  };
  readonly keyboard?: {
    /** Whether the page keeps its place when the keyboard opens. */
    disableScroll(disabled: boolean): void;
    hideAccessoryBar(hidden: boolean): void;
  };
  /** Windows above the app, and the phone's own browser under the target "_system". */
  readonly browser?: { open(address: string, target: string, options: string): { close(): void } };
  readonly scanner?: { scan(options: ScannerOptions, success: (found: Barcode) => void, failure: Callback): void };
  /** The system's own dialogs. A question tells the place of the pressed button, which begins at 1. */
  readonly dialogs?: {
    alert(message: string, closed: () => void, title: string, button: string): void;
    confirm(message: string, answer: (button: number) => void, title: string, buttons: readonly string[]): void;
  };
  readonly network?: { isConnected(): boolean };
  readonly push?: PushPlugin;
  /** Opens the app's page in the store that it came from. */
  readonly review?: { open(app: string, success: Callback, failure: Callback): void };
  /** The maker's own plugin `OstrelCookiesPersistency`: without it, a closed app forgets who was signed in. */
  readonly cookies?: { flushCookies(): void };
  /** The maker's own plugin `OstrelLoginWithGoogle`. */
  readonly googleLogin?: {
    disconnect(success: Callback, failure: Callback): void;
    login(options: object, success: Callback, failure: Callback): void;
  };
  readonly facebookLogin?: { login(permissions: string[], success: Callback, failure: Callback): void };
  readonly appleLogin?: { signIn(options: object, success: Callback, failure: Callback): void };
  /** The maker's own plugin `OstrelAdyenCardEncryption`. */
  readonly cardEncryption?: { encryptCardFields(card: object, success: Callback, failure: Callback): void };
  /** Missing on phones that can't pay so. */
  readonly applePay?: ApplePayPlugin;
  /** Opens the phone's own sheet of ways to pass a text on. */
  readonly share?: (message: string) => void;
  /** Begins a text message, to nobody yet. The failure comes when it was given up. */
  readonly shareBySms?: (message: string, success: Callback, failure: Callback) => void;
  /** Begins an e-mail, to nobody yet. */
  readonly shareByEmail?: (message: string, subject: string) => void;
  /** Leads the way to an address, turn by turn. */
  readonly navigation?: {
    navigate(address: string, options: { readonly destinationName: string; readonly startName: string }): void;
  };
  readonly analytics?: {
    setEnabled?(enabled: boolean): void;
    setUserId(id: string): void;
    setCurrentScreen(name: string): void;
    logEvent(name: string, data: object): void;
  };
}

declare global {
  interface Window {
    ostrelNativeBridge?: NativeBridge;
  }
}

/** The bridge that the phone app's web view installs; in a browser there is none. */
export const nativeBridge = (): NativeBridge | undefined => window.ostrelNativeBridge;
