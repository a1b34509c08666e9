import { leaveToReferrer } from '../../shared/page-elements';

export const NavigationUtil = {
  /** The phone app knows its own way back; on the web it leads to the page that the shopper came from. */
  goBack(): void {
    if (window.qzGlobalConfig?.isMobileApp) window.ostrelWidget?.appServices?.goBack?.();
    else leaveToReferrer();
  },

  /** What the page wants added to requests of this path. */
  makeQzRequestFlags: (path: string): Record<string, unknown> | undefined =>
    window.ostrelWidgetMakeQzRequestFlags?.(path),
};
