import { DestroyRef, Injectable, effect, inject, untracked } from '@angular/core';
import { CustomerManager } from '../../../core/customer/customer-manager';
import { jsonText } from '../../../shared/plain-data';
import { sessionStore } from '../../../shared/storage';
import type { CorporateOrder } from '../order/corporate-order';
import { CurrentCorporateOrder } from '../order/current-corporate-order';
import { RecipientSaves, type UnsavedRecipient } from './recipient-saves';

const KEY = 'qz_unsavedRecipients';

interface Kept {
  /** The buyer and his order. What was typed before it was placed is nothing for it any more. */
  readonly order: string;
  readonly recipients: readonly UnsavedRecipient[];
}

/**
 * Hands recipients who are not saved yet to the tab's next page: somebody may reload or leave in the middle of a word. A
 * page is left whenever it is hidden, since phones throw hidden pages away without a word.
 */
@Injectable()
export class TypingOverReloads {
  private readonly current = inject(CurrentCorporateOrder);
  private readonly customers = inject(CustomerManager);
  private readonly saves = inject(RecipientSaves);
  private kept?: string;

  constructor() {
    const look = () => (document.hidden ? this.keep() : this.takeBack());
    document.addEventListener('visibilitychange', look);
    inject(DestroyRef).onDestroy(() => document.removeEventListener('visibilitychange', look));
    effect(() => {
      const order = this.current.order();
      if (order) untracked(() => this.resume(order));
    });
  }

  private nameOf(order: CorporateOrder): string {
    return jsonText([this.customers.getCustomer().id, order.id, order.getState()]);
  }

  private keep(): void {
    const order = this.current.order();
    const recipients = order ? this.saves.handOver(order) : [];
    if (!order || !recipients.length) return;
    this.kept = jsonText({ order: this.nameOf(order), recipients } satisfies Kept);
    sessionStore.set(KEY, this.kept);
  }

  private takeBack(): void {
    const { kept } = this;
    this.kept = undefined;
    if (!kept) return;
    const isUntouched = sessionStore.get(KEY) === kept;
    sessionStore.remove(KEY);
    if (isUntouched) return;
    // Back has come to this page again, after another one had sent it and perhaps changed more.
    this.current.order()?.setRecipients([]);
    this.current.load.clear();
    void this.current.load.retry();
  }

  private resume(order: CorporateOrder): void {
    const kept = sessionStore.getJson<Kept>(KEY);
    sessionStore.remove(KEY);
    if (kept?.order !== this.nameOf(order)) return;
    this.saves.takeOver({ order, merchantId: this.current.merchantId }, kept.recipients);
  }
}
