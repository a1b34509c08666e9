/*
 * Turns the option ids in the page's address into additions to the cart. Full ids are used
 * directly, while a product id with the start of an option id is first looked up on the server.
 * Both end in one queue that moves on with the cart's change events, and the parameter leaves the
 * address once the queue is empty.
 */
import { DestroyRef, Injectable, inject } from '@angular/core';
import { CartManager } from '../../core/cart/cart-manager';
import { type Identifier, Product } from '../../core/models/product';
import { sameId } from '../../core/models/same-id';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { Logger } from '../../shared/logger';
import { PageAddress } from '../../shared/page-address';

export interface AddressedOption {
  readonly optionId: string;
  readonly quantity: number;
}

const NAME = 'product-option-id';
/**
 * 24 hex digits name the product, and the 8 after the hyphen are the start of an option's id.
 */
const PRODUCT_AND_OPTION_START = /^([a-f0-9]{24})-([a-f0-9]{8})$/;
const OPTION = /^[a-f0-9]{64}(:\d+)?$/;

/** Puts the products that the page's address names into the cart, so that a link can fill it. */
@Injectable()
export class AddressedProducts {
  private readonly cartManager = inject(CartManager);
  private readonly vornNet = inject(VornNetService);
  private readonly destroyRef = inject(DestroyRef);

  async potentiallyAddToCartFromUrl(merchantId: () => Identifier | null | undefined): Promise<void> {
    const values = new PageAddress().getAll(NAME);
    // Only the first value may have the short form, and any further values are then ignored.
    const named = PRODUCT_AND_OPTION_START.exec(values[0] ?? '');
    if (named) {
      const optionId = await this.findOption(named[1]!, named[2]!);
      // The owner may be gone by the time the server answers.
      if (optionId && !this.destroyRef.destroyed) this.addOptionsToCart([{ optionId, quantity: 1 }], merchantId);
      return;
    }
    const options = values.filter((value) => OPTION.test(value)).map((value) => value.split(':'));
    if (!options.length) return;
    // An id followed by :3 gives quantity 3; without a number, or with :0, it is 1.
    this.addOptionsToCart(
      options.map(([optionId = '', quantity]) => ({ optionId, quantity: Number(quantity) || 1 })),
      merchantId,
    );
  }

  /**
   * Adds one option after the other, each once the cart has answered the one before. What is in the cart already is
   * left as it is, so that loading the page again adds nothing.
   */
  addOptionsToCart(options: readonly AddressedOption[], merchantId: () => Identifier | null | undefined): void {
    // The first mention of an option wins: a:2, b:1, a:5 leaves a:2 and b:1.
    const waiting = options.filter(
      ({ optionId }, place) => place === options.findIndex((o) => o.optionId === optionId),
    );
    const goOn = () => {
      if (!this.cartManager.isCartReady || !this.cartManager.areCartsKnown) return;
      while (waiting.length) {
        // Taken out before the request, so the next change event can't ask for it again.
        const { optionId, quantity } = waiting.shift()!;
        if (this.isInAnyCart(optionId)) continue;
        const option = { option_id: optionId, merchant_id: merchantId() ?? undefined };
        this.cartManager.processAddToCartAppAction({ product: new Product({ option }), quantity });
        // The cart's next change calls goOn again for the rest.
        return;
      }
      stop();
      // A reload would bring back what the shopper has taken out since.
      new PageAddress().remove(NAME).replaceState();
    };
    const stop = this.cartManager.onCartChange(goOn);
    // If the page closes early, the parameter stays in the address, since only an empty queue
    // removes it.
    this.destroyRef.onDestroy(stop);
    // A cart that is ready may not announce a change by itself. This call must follow the
    // assignment of stop, which goOn uses when nothing is left to add.
    goOn();
  }

  private isInAnyCart(optionId: string): boolean {
    const lines = Object.values(this.cartManager.cartContent).flatMap(({ products }) => products);
    return lines.some(({ option }) => sameId(option?.option_id, optionId));
  }

  private async findOption(productId: string, start: string): Promise<string | undefined> {
    try {
      const { merchants } = await this.vornNet.productDetails(productId);
      const options = merchants?.[0]?.product_options ?? [];
      // Compares with the options of the first merchant only; without a match the result is
      // undefined and nothing is added.
      const found = options.find(({ option_id }) => String(option_id).startsWith(start));
      return found && String(found.option_id);
    } catch (failure) {
      Logger.error('[Cart] The product of the address could not be found:', failure);
      return undefined;
    }
  }
}
