import { leavePage } from '../../shared/leave-page';

export const NavigationUtil = {
  /** Back to where the shopper came from, unless that is another site or the page of a mailed password link. */
  goBack(): void {
    if (window.qzGlobalConfig?.isMobileApp) {
      window.ostrelWidget?.appServices?.goBack?.();
      return;
    }
    const { referrer } = document;
    const { origin, href } = window.location;
    const known = referrer.startsWith(`${origin}/`) && referrer !== href && !referrer.includes('reset-password');
    leavePage(known ? referrer : '/');
  },

  /** What the page wants added to requests of this path. */
  makeQzRequestFlags: (path: string): Record<string, unknown> | undefined =>
    window.ostrelWidgetMakeQzRequestFlags?.(path),
};
