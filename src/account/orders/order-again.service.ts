import { Injectable, inject } from '@angular/core';
import { CartRefill, type FilledLine } from '../../core/cart/contents/cart-refill';
import type { Product } from '../../core/models/product';
import { ToastService } from '../../core/toasts/toast.service';

/** Whether the store has any of it, and sells it to everybody. */
export const canBuyAgain = ({ option, maxPurchaseQuantity }: Product): boolean =>
  (option?.quantity ?? 0) > 0 && maxPurchaseQuantity !== 0;

const shortText = ({ product: { name }, held }: Pick<FilledLine, 'product' | 'held'>): string =>
  held > 0 ? `Only ${held} of ${name} available.` : `${name} is out of stock.`;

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
    const lacks = [...short, ...missing.map((product) => ({ product, held: 0 }))].map(shortText);
    const duration = FIRST_MS + lacks.length * EACH_MS;
    const words = lines.some(({ held, before }) => held > before) ? done : 'Your cart holds them already.';
    if (lines.some(({ held }) => held > 0)) this.toasts.show([words, ...lacks].join(' '), { duration });
    else this.toasts.error(lacks.join(' '), { duration });
  }
}
