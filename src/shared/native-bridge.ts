type Callback = (answer: unknown) => void;

/** The phone's plugins, as far as the elements use them. A phone may lack any of them. */
export interface NativeBridge {
  /** Calls back when the plugins can be used, at once if they can already. */
  readonly whenReady?: (ready: () => void) => void;
  readonly platform?: string;
  /** The phone and its system. */
  readonly device?: {
    readonly model?: string;
    readonly platform?: string;
    readonly version?: string;
    readonly manufacturer?: string;
  };
  readonly splash?: { hide(): void };
  readonly exitApp?: () => void;
  /** The maker's own plugin `OstrelLoginWithGoogle`. */
  readonly googleLogin?: {
    disconnect(success: Callback, failure: Callback): void;
    login(options: object, success: Callback, failure: Callback): void;
  };
  readonly facebookLogin?: { login(permissions: string[], success: Callback, failure: Callback): void };
  readonly appleLogin?: { signIn(options: object, success: Callback, failure: Callback): void };
  /** The maker's own plugin `OstrelAdyenCardEncryption`. */
  readonly cardEncryption?: { encryptCardFields(card: object, success: Callback, failure: Callback): void };
  /** Opens the phone's own sheet of ways to pass a text on. */
  readonly share?: (message: string) => void;
  /** Leads the way to an address, turn by turn. */
  readonly navigation?: {
    navigate(address: string, options: { readonly destinationName: string; readonly startName: string }): void;
  };
  readonly analytics?: {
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
