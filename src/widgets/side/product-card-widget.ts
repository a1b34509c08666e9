/*
 * Fetches the details of one product and shows them as a product page in the widget's element,
 * with a note there while it loads or after it failed. Trying again and switching to another store
 * both come back through showProduct. The runs share the counter `asked`: each takes the next
 * number, and after waiting for an answer it changes the element only while its number is still
 * the latest.
 */
import { error_log } from '../../sdk';
import type { Identifier } from '../../shared/identifier';
import { wasLost } from '../../shared/line';
import { restPath } from '../../shared/rest-path';
import { BaseWidget } from '../base/base-widget';
import { constructorFunction } from '../base/constructor-function';
import { type WidgetArguments, addElement, fillInline } from '../inline/inline-widget';
import { elementsThere } from '../page/elements';
import { type SideWidget, onItsOwn } from './side-widget';

/** One product of a store, over the page that spoke of it. */
export interface ProductCardWidget extends SideWidget {
  /** Counts what was asked for: an answer that comes late shows nothing. */
  asked: number;
  showProduct(merchantId: Identifier | undefined, productId: Identifier, first?: FirstOption): Promise<void>;
}

/** The size or pack that the product begins with. */
interface FirstOption {
  readonly optionId?: Identifier | null;
  /** As it was chosen at another store. */
  readonly option?: object;
}

/** Says in place of the product how it stands. */
function say(widget: ProductCardWidget, words: string, again?: () => unknown): void {
  // With `again` the note is a button that repeats the request, otherwise a paragraph whose status
  // role lets screen readers announce it. Either way it replaces all that the element held,
  // including a product shown before.
  const text = document.createElement(again ? 'button' : 'p');
  text.className = 'ostrel-panel-note';
  text.role = again ? null : 'status';
  text.textContent = words;
  if (again) text.addEventListener('click', again);
  widget.element.replaceChildren(text);
}

export const ProductCardWidget = constructorFunction<ProductCardWidget, WidgetArguments>(
  function (...given) {
    // Has to be a number before the first request: counting up from undefined gives NaN, which
    // never equals itself, so each answer would count as late.
    this.asked = 0;
    fillInline(this, 'ProductCard', given);
    this.registerMessages(['closeUs']);
  },
  {
    ...onItsOwn,

    async showProduct(merchantId, productId, { optionId, option } = {}) {
      // If product A is asked for as 1 and product B as 2 before A has arrived, A's answer finds 1
      // against 2 and is dropped, and so is its failure.
      const asked = ++this.asked;
      say(this, 'Loading…');
      try {
        const { vornNet } = await elementsThere();
        const path = restPath`products/${productId}/details.json`;
        const product = await vornNet.getJSON<object>(path, { merchant_id: merchantId });
        if (asked !== this.asked) return;
        this.element.replaceChildren();
        const page: HTMLElement & { readonly option?: object } = addElement(this, 'product.page', {
          product: { ...product, option },
          optionId,
        });
        page.addEventListener('switchStore', (event) => {
          const { merchant } = (event as CustomEvent<{ merchant: { id: Identifier } }>).detail;
          // The option is read when the event comes, so it is the one that the page element holds
          // by then. No optionId goes along to the other store.
          void this.showProduct(merchant.id, productId, { option: page.option });
        });
      } catch (failure) {
        if (asked !== this.asked) return;
        error_log(`The product ${productId} could not be shown:`, failure);
        const again = () => this.showProduct(merchantId, productId, { optionId, option });
        say(this, 'This product could not be loaded. Try again', again);
        // The load repeats by itself when wasLost() yields true. If the button was pressed during
        // that wait, the counter has moved on and no second load starts from here.
        if ((await wasLost()) && asked === this.asked) await again();
      }
    },
  },
  BaseWidget,
);
