import { error_log } from '../../sdk';
import { type ActionRequest, performInTurn } from '../../shared/action-chain';
import { findAction } from '../../shared/actions';
import { leavePage } from '../../shared/leave-page';
import { onStoreSite } from '../../shared/store-pages';
import { stowedCoupon } from '../../shared/stowed-coupon';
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
  const cart = filled('cart');
  if (cart) stowedCoupon.giveToCart(cart);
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

/** What the shop's own site does for its elements needs nothing of the page around them. */
async function performByShop(name: string, params: ActionParams): Promise<unknown> {
  const actions = await (await loadElements()).load('ElementActionsService');
  return actions.performStandAloneAction(name, params);
}

/**
 * Performs what an element on the page asks for: as every page can do it, by the callback that the page has set, or else
 * as the shop's own site would.
 *
 * @param told what a callback gets in place of the element's parameters
 */
export function performOnPage(
  widget: BaseWidget,
  nameOrAlias: string,
  given: unknown,
  told: Readonly<Record<string, (params: ActionParams) => object>> = {},
): unknown {
  const params = (given ?? {}) as ActionParams;
  const known = findAction(nameOrAlias);
  const name = known?.name ?? nameOrAlias;
  const isAddressMissing = name === 'openURL' && !params['url'];
  if (Object.hasOwn(OWN_ACTIONS, name) && !isAddressMissing) return OWN_ACTIONS[name]!(widget, params);
  const callback = widget[`${name}Callback`];
  if (typeof callback === 'function') {
    return (callback as (request: object) => unknown)(Object.hasOwn(told, name) ? told[name]!(params) : params);
  }
  if (known && !isAddressMissing) return performByShop(name, params);
  error_log('Could not find action implementation for', name, params);
  return undefined;
}
