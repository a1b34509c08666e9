/*
 * Turns the shop's reports into calls of Facebook's pixel function, for one pixel or several. Each
 * report gets the function through pixel(), which gives none while no pixel is named or an address
 * holds a token; the report is then dropped, not kept. The first permitted call creates the
 * function if the page has none, and introduces new pixels before anything else is sent. Until
 * Facebook's script arrives, calls collect in the function's queue.
 */
import { loadScript } from '../../shared/load-script';
import { Logger } from '../../shared/logger';
import { reportedAddress } from '../../shared/reported-address';
import { settings } from '../../shared/settings';
import type { ReportedEvent, ReportedItem, ReportedOrder, ReportedProduct, Tracker } from './reports';

interface PixelFunction {
  (...parameters: unknown[]): void;
  /** Set by Facebook's script once it has arrived; until then the calls wait in the queue. */
  callMethod?: (...parameters: unknown[]) => void;
  queue?: unknown[];
  push?: PixelFunction;
  loaded?: boolean;
  version?: string;
}

declare global {
  interface Window {
    fbq?: PixelFunction;
    _fbq?: PixelFunction;
  }
}

/** The page's own pixel function, or the standard one with Facebook's script on its way. */
function pixelFunction(): PixelFunction {
  if (window.fbq) return window.fbq;
  const pixel: PixelFunction = function () {
    // Facebook's script takes nothing but the arguments record itself.
    // eslint-disable-next-line prefer-rest-params
    const call = arguments as unknown as unknown[];
    if (pixel.callMethod) pixel.callMethod(...call);
    else pixel.queue!.push(call);
  };
  // The queue has to exist before the first call, which pushes to it as long as callMethod is
  // missing.
  Object.assign(pixel, { push: pixel, loaded: true, version: '2.0', queue: [] });
  window.fbq = pixel;
  window._fbq ??= pixel;
  if (settings.facebookPixelScript) {
    loadScript(settings.facebookPixelScript, { id: 'ostrel-widget-plugin-facebook-script' }).catch((failure: unknown) =>
      Logger.debug('[FacebookPixelTracker]', failure),
    );
  }
  return pixel;
}

/** The pixel reads the page's address and the one before it itself: where they hold a token, it must not run. */
const showsToken = () =>
  [window.location.href, document.referrer].some((address) => reportedAddress(address) !== address);

/**
 * Anything but an array counts as no items. Quantities of 2 and undefined add up to 2.
 */
const contentsOf = (items: unknown) => {
  const list = Array.isArray(items) ? (items as ReportedProduct[]) : [];
  return {
    contents: list.map(({ id, quantity }) => ({ id, quantity })),
    content_ids: list.map(({ id }) => id),
    num_items: list.reduce((total, { quantity }) => total + (quantity ?? 0), 0),
  };
};

const productFields = ({ name, price }: ReportedProduct) => ({
  content_name: name,
  content_type: 'product',
  value: price,
  currency: 'USD',
});

export class FacebookPixelTracker implements Tracker {
  pixelIds: readonly string[] = [];
  private bridgeAppId?: string;
  /** Pixels that Facebook's script has not been told of yet. */
  private newPixels: string[] = [];

  addFacebookPixels(ids: readonly string[], bridgeAppId?: string): void {
    this.pixelIds = ids;
    // A copy, because pixel() empties this list and pixelIds must keep its entries. Both lists are
    // replaced, not extended: after a second call with other ids, toEach no longer reports to the
    // first ones.
    this.newPixels = [...ids];
    this.bridgeAppId = bridgeAppId;
    this.pixel();
  }

  trackView(): void {
    // A plain track reaches all introduced pixels, so going through toEach would count the view
    // once per pixel.
    this.pixel()?.('track', 'PageView');
  }

  productPage({ id, name, option }: ReportedProduct): void {
    this.toEach('trackSingleCustom', 'ViewContent', {
      ...productFields({ name, price: option?.price }),
      content_ids: [id],
    });
  }

  trackEvent({ action, category, label }: ReportedEvent): void {
    // It has a report of its own.
    if (action !== 'addToCart') this.toEach('trackSingle', action, { category, label });
  }

  beginCheckout(items: readonly ReportedProduct[]): void {
    this.pixel()?.('track', 'InitiateCheckout', contentsOf(items));
  }

  purchase({ total_amount, items }: ReportedOrder): void {
    const sale = { value: total_amount, currency: 'USD', content_type: 'product_group' };
    this.toEach('trackSingle', 'Purchase', { ...sale, ...contentsOf(items) });
  }

  subscriptionSuccess({ total_amount }: ReportedOrder<unknown>): void {
    this.toEach('trackSingle', 'Subscribe', { value: total_amount, currency: 'USD' });
  }

  addToCart(item: ReportedItem): void {
    this.toEach('trackSingleCustom', 'AddToCart', { ...productFields(item), content_ids: [item.id] });
  }

  removeFromCart(item: ReportedItem): void {
    this.toEach('trackSingle', 'RemoveFromCart', productFields(item));
  }

  private toEach(command: string, event: string, data: object): void {
    for (const id of this.pixelIds) this.pixel()?.(command, id, event, data);
  }

  private pixel(): PixelFunction | undefined {
    // Checked anew at each call, because the address can change while the page stays open.
    if (!this.pixelIds.length || showsToken()) return undefined;
    const pixel = pixelFunction();
    // Taking the entries out introduces each pixel once. Pixels held back by the check above stay
    // in the list until a later call passes it.
    for (const id of this.newPixels.splice(0)) {
      pixel('init', id);
      if (this.bridgeAppId) pixel('set', 'mobileBridge', id, this.bridgeAppId);
    }
    return pixel;
  }
}
