declare global {
  interface Window {
    /** Set by the phone app's loader of chunks. */
    ostrelHasLocalFiles?: boolean;
  }
}

/** In the phone app, whose files are at hand at any time: nothing is gained by loading one before it is needed. */
export const hasLocalFiles = window.ostrelHasLocalFiles === true;
