import { Injectable, inject, signal } from '@angular/core';
import type { Identifier } from '../../../core/models/product';
import type { CorporateRecipient } from '../../../core/rest/answers';
import { isRefusal } from '../../../core/rest/request-outcome';
import { VornNetService } from '../../../core/rest/vorn-net.service';
import { type ToastHandle, ToastService } from '../../../core/toasts/toast.service';
import { type SaveInTurn, saveInTurn } from '../../../kit/state/save-in-turn';
import type { CorporateOrder, CorporateOrderRecipient } from '../order/corporate-order';
import { SavesUnderWay } from '../order/saves-under-way';
import { type RecipientFields, fieldsOf, isBlank, isSame } from './recipient-fields';

export interface OrderAtStore {
  readonly order: CorporateOrder;
  readonly merchantId: Identifier;
}

/** Sent to be created, and nobody knows whether it was done. */
interface Unanswered {
  readonly fields: RecipientFields;
  /** The recipients whom the server had before. */
  readonly earlier: ReadonlySet<string | undefined>;
}

const current = (order: CorporateOrder, key: number): CorporateOrderRecipient | undefined =>
  order.recipients.find((recipient) => recipient.key === key);

/** What the server says about a recipient. What has been typed since stays. */
function adopt(order: CorporateOrder, key: number, stored: CorporateRecipient): void {
  order.setRecipients(
    order.recipients
      // The recipient may have been read from the server meanwhile.
      .filter((recipient) => recipient.key === key || recipient.id !== stored.id)
      .map((recipient) => (recipient.key === key ? { ...recipient, id: stored.id, stored } : recipient)),
  );
}

/**
 * Keeps the recipients of an order on the server as they are entered. One request at a time for each of them: a second
 * one that creates him would send a second gift. It goes on when the forms have left the page.
 */
@Injectable()
export class RecipientSaves {
  private readonly calls = inject(VornNetService).corporateOrders;
  private readonly toasts = inject(ToastService);
  private readonly underWay = inject(SavesUnderWay);

  /** By the keys of the recipients, as is all that follows. */
  private readonly turns = new Map<number, SaveInTurn<OrderAtStore>>();
  private readonly removing = signal<ReadonlySet<number>>(new Set());
  private readonly typed = new Set<number>();
  private readonly unanswered = new Map<number, Unanswered>();
  /** The identifiers that belong to a form by now. */
  private readonly taken = new Set<string | undefined>();
  /** Says that saving has failed, until it succeeds. */
  private failure?: ToastHandle;

  isBusy(key: number): boolean {
    return this.turnOf(key).isSaving() || this.removing().has(key);
  }

  hasFailed(key: number): boolean {
    return this.turnOf(key).hasFailed();
  }

  /** Something was typed that has to reach the server, even if the form goes before anybody says "save". */
  noteTyping(key: number): void {
    this.typed.add(key);
  }

  save(at: OrderAtStore, key: number): void {
    if (!this.removing().has(key)) this.underWay.add(this.turnOf(key).save(at));
  }

  saveTyped(at: OrderAtStore): void {
    for (const recipient of at.order.recipients) {
      if (this.typed.has(recipient.key) && !isBlank(fieldsOf(recipient))) this.save(at, recipient.key);
    }
  }

  /** Whether he is gone. */
  async remove(at: OrderAtStore, key: number): Promise<boolean> {
    if (this.removing().has(key)) return false;
    this.removing.update((keys) => new Set([...keys, key]));
    const work = this.removeStored(at, key);
    this.underWay.add(work);
    try {
      const wasStored = await work;
      at.order.setRecipients(at.order.recipients.filter((recipient) => recipient.key !== key));
      if (wasStored) this.toasts.success('Recipient removed');
      return true;
    } catch {
      this.toasts.error('Could not remove recipient, please try again');
      return false;
    } finally {
      this.removing.update((keys) => new Set([...keys].filter((other) => other !== key)));
    }
  }

  private turnOf(key: number): SaveInTurn<OrderAtStore> {
    const turn = this.turns.get(key) ?? saveInTurn((at) => this.send(at, key));
    this.turns.set(key, turn);
    return turn;
  }

  /** Sends what stands in the form by now. */
  private async send(at: OrderAtStore, key: number): Promise<void> {
    const { order, merchantId } = at;
    const recipient = current(order, key);
    if (!recipient) return;
    const fields = fieldsOf(recipient);
    if (recipient.stored && isSame(fields, fieldsOf(recipient.stored))) return;
    try {
      if (recipient.id) {
        await this.calls.updateRecipient(merchantId, order.id, recipient.id, fields);
        adopt(order, key, { ...fields, id: recipient.id });
        this.tellSaved('Recipient updated');
      } else {
        const isFound = await this.findUnanswered(at, key);
        if (!isFound) await this.create(at, key, fields);
        this.tellSaved('Recipient created');
        // What has been typed since he was sent.
        if (isFound) await this.send(at, key);
      }
    } catch (failure) {
      const task = recipient.id ? 'update' : 'create';
      this.failure = this.toasts.error(`could not ${task} recipient, please try again`);
      throw failure;
    }
  }

  private tellSaved(words: string): void {
    this.failure?.close();
    this.toasts.success(words);
  }

  private async create({ order, merchantId }: OrderAtStore, key: number, fields: RecipientFields): Promise<void> {
    this.unanswered.set(key, { fields, earlier: new Set(order.recipients.map(({ id }) => id)) });
    try {
      const { id } = await this.calls.createRecipient(merchantId, order.id, fields);
      this.taken.add(id);
      adopt(order, key, { ...fields, id });
    } catch (failure) {
      if (isRefusal(failure)) this.unanswered.delete(key);
      throw failure;
    }
    this.unanswered.delete(key);
  }

  /** Whether the server has stored a recipient although its answer got lost. */
  private async findUnanswered({ order, merchantId }: OrderAtStore, key: number): Promise<boolean> {
    const sent = this.unanswered.get(key);
    if (!sent) return false;
    const { recipients } = await this.calls.get(merchantId, order.id);
    const found = recipients?.find(
      (stored) => !sent.earlier.has(stored.id) && !this.taken.has(stored.id) && isSame(fieldsOf(stored), sent.fields),
    );
    if (found) {
      this.taken.add(found.id);
      adopt(order, key, found);
    }
    this.unanswered.delete(key);
    return found !== undefined;
  }

  /** Whether there was anybody to remove. */
  private async removeStored(at: OrderAtStore, key: number): Promise<boolean> {
    const { order, merchantId } = at;
    await this.turnOf(key).settled();
    await this.findUnanswered(at, key);
    const id = current(order, key)?.id;
    if (!id) return false;
    try {
      await this.calls.deleteRecipient(merchantId, order.id, id);
    } catch (failure) {
      // It may have been done before, or just now without an answer.
      const { recipients } = await this.calls.get(merchantId, order.id);
      if (recipients?.some((stored) => stored.id === id)) throw failure;
    }
    return true;
  }
}
