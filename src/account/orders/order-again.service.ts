import { Injectable, inject } from '@angular/core';
import { CartRefill, type ShortLine } from '../../core/cart/cart-refill';
import type { Product } from '../../core/models/product';
import { ToastService } from '../../core/toasts/toast.service';

/** Whether the store still sells the size that was bought, and has any of it. */
export const canBuyAgain = (product: Product): boolean => {
  const { spoOption: bought, option } = product;
  const isSameSize = bought?.option_id == null || product.isSameOption(bought);
  return isSameSize && (option?.quantity ?? 0) > 0;
};

const shortText = ({ product: { name }, quantity }: ShortLine): string =>
  quantity > 0 ? `Only ${quantity} of ${name} available.` : `${name} is out of stock.`;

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
    const short = await this.refill.fill(available);
    if (!short) return;
    const lacks = [...short, ...missing.map((product) => ({ product, quantity: 0 }))].map(shortText);
    this.toasts.show([done, ...lacks].join(' '), { duration: FIRST_MS + lacks.length * EACH_MS });
  }
}
