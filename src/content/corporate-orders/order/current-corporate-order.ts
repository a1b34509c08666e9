import { DestroyRef, Injectable, inject, signal } from '@angular/core';
import { CartSync } from '../../../core/cart/sync/cart-sync';
import type { Identifier } from '../../../core/models/product';
import type { CorporateOrderRecord } from '../../../core/rest/answers';
import { VornNetService } from '../../../core/rest/vorn-net.service';
import { type ToastHandle, ToastService } from '../../../core/toasts/toast.service';
import { latestLoad } from '../../../kit/state/latest-load';
import { CorporateOrder } from './corporate-order';

/** The order that the steps prepare, from its loading until it is placed. They come and go while it is worked on. */
@Injectable()
export class CurrentCorporateOrder {
  private readonly calls = inject(VornNetService).corporateOrders;
  private readonly carts = inject(CartSync);
  private readonly toasts = inject(ToastService);

  readonly load = latestLoad<CorporateOrder>();
  readonly order = this.load.value;
  readonly isPlacing = signal(false);
  private store?: Identifier;
  /** The order whose placing has failed, or only seemed to. */
  private doubted?: CorporateOrder;
  private failure?: ToastHandle;

  constructor() {
    inject(DestroyRef).onDestroy(() => this.failure?.close());
  }

  /** The store that it is ordered from. */
  get merchantId(): Identifier {
    return this.store!;
  }

  open(merchantId: Identifier): Promise<boolean> {
    this.store = merchantId;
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

  /** Places the order, once: while that is under way, a further call does nothing. */
  async place(): Promise<void> {
    const order = this.order();
    if (!order || this.isPlacing()) return;
    this.isPlacing.set(true);
    this.failure?.close();
    try {
      order.update(await this.placed(order));
      this.toasts.success("Thank you for your order, we'll be in touch soon");
      // The server has taken the gifts out of the carts.
      void this.carts.readAgain();
    } catch {
      this.doubted = order;
      this.failure = this.toasts.error('could not place order, please try again', { autoClose: false });
    } finally {
      this.isPlacing.set(false);
    }
  }

  /** Looks first whether an earlier attempt has worked, and afterwards whether only its answer is missing. */
  private async placed(order: CorporateOrder): Promise<CorporateOrderRecord> {
    const before = this.doubted === order ? await this.read(order) : undefined;
    if (before && before.state !== 'draft') return before;
    try {
      return await this.calls.place(this.merchantId, order.id);
    } catch (failure) {
      const after = await this.read(order);
      if (after.state === 'draft') throw failure;
      return after;
    }
  }
}
