import { leaveToReferrer } from '../../shared/page-elements';
import { makeQzRequestFlags } from '../../shared/request-flags';

export const NavigationUtil = {
  /** The phone app knows its own way back; on the web it leads to the page that the shopper came from. */
  goBack(): void {
    if (window.qzGlobalConfig?.isMobileApp) window.ostrelWidget?.appServices?.goBack?.();
    else leaveToReferrer();
  },

  makeQzRequestFlags,
};
