import { DestroyRef, Injectable, inject, signal } from '@angular/core';
import { CartSync } from '../../../core/cart/sync/cart-sync';
import type { Identifier } from '../../../core/models/product';
import type { CorporateOrderRecord } from '../../../core/rest/answers';
import { VornNetService } from '../../../core/rest/vorn-net.service';
import { type ToastHandle, ToastService } from '../../../core/toasts/toast.service';
import { latestLoad } from '../../../kit/state/latest-load';
import { fieldsOf } from '../recipients/recipient-fields';
import { CorporateOrder } from './corporate-order';

/** What is bought, and for whom. */
const contentOf = ({ single_product_orders, recipients }: CorporateOrderRecord): string =>
  JSON.stringify([
    (single_product_orders ?? []).map(({ product, option, quantity, price }) => [
      product?.id,
      option?.option_id,
      quantity,
      price,
    ]),
    (recipients ?? []).map(fieldsOf),
  ]);

/** The order that the steps prepare, from its loading until it is placed. They come and go while it is worked on. */
@Injectable()
export class CurrentCorporateOrder {
  private readonly calls = inject(VornNetService).corporateOrders;
  private readonly carts = inject(CartSync);
  private readonly toasts = inject(ToastService);

  readonly load = latestLoad<CorporateOrder>();
  readonly order = this.load.value;
  readonly isPlacing = signal(false);
  private readonly store = signal<Identifier | undefined>(undefined);
  private failure?: ToastHandle;

  constructor() {
    inject(DestroyRef).onDestroy(() => this.failure?.close());
  }

  /** The store that it is ordered from. */
  get merchantId(): Identifier {
    return this.store()!;
  }

  open(merchantId: Identifier): Promise<boolean> {
    this.store.set(merchantId);
    return this.load.run(async () => new CorporateOrder(await this.calls.getCurrent(merchantId)));
  }

  /** The order as the server has it now. */
  read(order: CorporateOrder): Promise<CorporateOrderRecord> {
    return this.calls.get(this.merchantId, order.id);
  }

  /** Takes over an answer about the order, but for the recipients: those in the list may be newer. */
  take(order: CorporateOrder, answer: CorporateOrderRecord): void {
    order.update({ ...answer, recipients: order.recipients });
  }

  /**
   * Places the order, once: while that is under way, a further call does nothing.
   *
   * @param shown what the customer has read of it: other windows change the order, too
   */
  async place(shown: CorporateOrderRecord): Promise<void> {
    const order = this.order();
    if (!order || this.isPlacing()) return;
    this.isPlacing.set(true);
    this.failure?.close();
    try {
      const placed = await this.placed(order, shown);
      if (!placed) {
        const words = 'This order has been changed in another window. Please look at it again before you place it.';
        this.failure = this.toasts.warning(words, { autoClose: false });
        return;
      }
      order.update(placed);
      this.toasts.success("Thank you for your order, we'll be in touch soon");
      // The server has taken the gifts out of the carts.
      void this.carts.readAgain();
    } catch {
      this.failure = this.toasts.error('could not place order, please try again', { autoClose: false });
    } finally {
      this.isPlacing.set(false);
    }
  }

  /**
   * Looks first whether an earlier attempt has worked, and afterwards whether only its answer is missing. Nothing when
   * the order is no longer what was shown.
   */
  private async placed(order: CorporateOrder, shown: CorporateOrderRecord): Promise<CorporateOrderRecord | undefined> {
    const before = await this.read(order);
    if (before.state !== 'draft') return before;
    if (contentOf(before) !== contentOf(shown)) return undefined;
    try {
      return await this.calls.place(this.merchantId, order.id);
    } catch (failure) {
      const after = await this.read(order);
      if (after.state === 'draft') throw failure;
      return after;
    }
  }
}
