import { Injectable, inject } from '@angular/core';
import { CartRefill, type FilledLine } from '../../core/cart/contents/cart-refill';
import { chosenModifiers } from '../../core/models/chosen-modifiers';
import { isEGiftCard } from '../../core/models/gift-card';
import type { Product } from '../../core/models/product';
import { sameId } from '../../core/models/same-id';
import { ToastService } from '../../core/toasts/toast.service';

/** Whether the store has any of it, and sells it to everybody through the cart. */
export const canBuyAgain = (product: Product): boolean =>
  (product.option?.quantity ?? 0) > 0 && product.maxPurchaseQuantity !== 0 && !isEGiftCard(product);

function shortText({ product, held }: Pick<FilledLine, 'product' | 'held'>): string {
  if (held > 0) return `Only ${held} of ${product.name} available.`;
  return `${product.name} is ${isEGiftCard(product) ? 'sold among the gift cards' : 'out of stock'}.`;
}

/** Extras that were bought with it, and that the store has given up. */
function goneExtras(product: Product): string[] {
  const kept = chosenModifiers(product.option);
  const gone = product.selectedModifiers.filter(({ id }) => !kept.some((modifier) => sameId(modifier.id, id)));
  return gone.length ? [`${product.name} now comes without ${gone.map(({ title }) => title).join(', ')}.`] : [];
}

/** How long the message stays, so that everything in it can be read. */
const FIRST_MS = 4000;
const EACH_MS = 2000;

/** Puts ordered goods back into the cart. */
@Injectable({ providedIn: 'root' })
export class OrderAgainService {
  private readonly refill = inject(CartRefill);
  private readonly toasts = inject(ToastService);

  /**
   * Says what the cart holds then, and what the store could not give.
   *
   * @param done said once the server has taken the goods
   */
  async addToCart(products: readonly Product[], done: string): Promise<void> {
    const available = products.filter(canBuyAgain);
    const missing = products.filter((product) => !available.includes(product));
    const lines = await this.refill.fill(available);
    if (!lines) return;
    const short = lines.filter(({ held, wanted }) => held < wanted);
    const lacks = [
      ...[...short, ...missing.map((product) => ({ product, held: 0 }))].map(shortText),
      ...available.flatMap(goneExtras),
    ];
    const duration = FIRST_MS + lacks.length * EACH_MS;
    const words = lines.some(({ held, before }) => held > before) ? done : 'Your cart holds them already.';
    if (lines.some(({ held }) => held > 0)) this.toasts.show([words, ...lacks].join(' '), { duration });
    else this.toasts.error(lacks.join(' '), { duration });
  }
}
