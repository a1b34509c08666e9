import { error_log } from '../../sdk';
import { type ActionRequest, performInTurn } from '../../shared/action-chain';
import { findAction } from '../../shared/actions';
import { leavePage } from '../../shared/leave-page';
import { onStoreSite } from '../../shared/store-pages';
import type { BaseWidget } from '../base/base-widget';
import { loadElements } from '../page/elements';
import { filled } from '../page/slots';

type ActionParams = Readonly<Record<string, unknown>>;

export interface CouponParams {
  readonly coupon_name?: unknown;
}

/** The next order from this page gets the coupon. */
export async function applyCoupon({ coupon_name }: CouponParams): Promise<void> {
  const { cartManager } = await loadElements();
  cartManager.useCoupon(String(coupon_name));
  void filled('cart')?.useCoupon(String(coupon_name));
}

type Perform = (widget: BaseWidget, params: ActionParams) => unknown;

/** What a merchant's page does by itself for the elements on it. */
const OWN_ACTIONS: Readonly<Record<string, Perform>> = {
  performNestedActions: (widget, { actions }) =>
    performInTurn(actions as readonly ActionRequest[], (type, params) => widget._performAction(type, params)),
  openURL(_widget, { url, openInSameWindow }) {
    if (!leavePage(onStoreSite(String(url)), { newWindow: openInSameWindow !== true }))
      error_log('This is no address to open:', url);
  },
  showMessage: (_widget, { message }) => window.alert(message),
  async useCoupon(_widget, { coupon_name }) {
    await applyCoupon({ coupon_name });
    window.alert(`The coupon ${String(coupon_name)} was added to this order!`);
  },
};

/**
 * Performs what an element on the page asks for: as the widget knows it, as every page can do it, or by the callback that
 * the page has set.
 */
export function performOnPage(
  widget: BaseWidget,
  nameOrAlias: string,
  given: unknown,
  own: Readonly<Record<string, (params: ActionParams) => unknown>> = {},
): unknown {
  const params = (given ?? {}) as ActionParams;
  const name = findAction(nameOrAlias)?.name ?? nameOrAlias;
  if (Object.hasOwn(own, name)) return own[name]!(params);
  const isAddressMissing = name === 'openURL' && !params['url'];
  if (Object.hasOwn(OWN_ACTIONS, name) && !isAddressMissing) return OWN_ACTIONS[name]!(widget, params);
  const callback = widget[`${name}Callback`];
  if (typeof callback === 'function') return (callback as (given: ActionParams) => unknown)(params);
  error_log('Could not find action implementation for', name, params);
  return undefined;
}
