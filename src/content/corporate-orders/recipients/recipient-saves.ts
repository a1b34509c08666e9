import { Injectable, inject, signal } from '@angular/core';
import type { Identifier } from '../../../core/models/product';
import type { CorporateRecipient } from '../../../core/rest/answers';
import { isRefusal } from '../../../core/rest/request-outcome';
import { VornNetService } from '../../../core/rest/vorn-net.service';
import { type ToastHandle, ToastService } from '../../../core/toasts/toast.service';
import { errorText } from '../../../shared/error-text';
import { type SaveInTurn, saveInTurn } from '../../../kit/state/save-in-turn';
import { type CorporateOrder, CorporateOrderRecipient } from '../order/corporate-order';
import { SavesUnderWay } from '../order/saves-under-way';
import { type RecipientFields, fieldsOf, isBlank, isSame, isSaved } from './recipient-fields';

export interface OrderAtStore {
  readonly order: CorporateOrder;
  readonly merchantId: Identifier;
}

/** Sent, and nobody knows whether it was done. */
interface Unanswered {
  readonly fields: RecipientFields;
  /** The recipients whom the server had before. */
  readonly earlier: readonly (string | undefined)[];
}

/** A recipient whom the server may not have as he was typed. */
export interface UnsavedRecipient {
  readonly fields: RecipientFields;
  /** What the server had of him, if anything. */
  readonly stored?: CorporateRecipient;
  readonly sent?: Unanswered;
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

  /** What another page goes on with, should this one not be seen again. */
  handOver({ recipients }: CorporateOrder): readonly UnsavedRecipient[] {
    const isOpen = (recipient: CorporateOrderRecipient) =>
      !this.removing().has(recipient.key) && !isBlank(fieldsOf(recipient)) && !isSaved(recipient);
    return recipients.filter(isOpen).map((recipient) => {
      const { id, key, stored } = recipient;
      const fields = fieldsOf(recipient);
      // Whichever page is the second to create him finds him there.
      if (!id && !this.unanswered.has(key)) {
        this.unanswered.set(key, { fields, earlier: recipients.map((other) => other.id) });
      }
      return { fields, stored, sent: this.unanswered.get(key) };
    });
  }

  /** Takes over what was typed on an earlier page. Whoever has been changed elsewhere since stays as he is. */
  takeOver(at: OrderAtStore, unsaved: readonly UnsavedRecipient[]): void {
    const { order } = at;
    for (const { fields, stored, sent } of unsaved) {
      const known = stored && order.recipients.find(({ id }) => id === stored.id);
      const isAsLeft = [stored, sent?.fields].some((left) => left && known && isSame(fieldsOf(left), fieldsOf(known)));
      if (stored && !isAsLeft) continue;
      const typed = new CorporateOrderRecipient({ ...known, ...fields });
      order.setRecipients(
        known ? order.recipients.map((other) => (other === known ? typed : other)) : [...order.recipients, typed],
      );
      if (sent) this.unanswered.set(typed.key, sent);
      this.save(at, typed.key);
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
    if (isSaved(recipient)) return;
    try {
      const { id } = recipient;
      if (id) {
        await this.ask(at, key, fields, () => this.calls.updateRecipient(merchantId, order.id, id, fields));
        adopt(order, key, { ...fields, id });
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
      const reason = isRefusal(failure) ? `: ${errorText(failure)}` : ', please try again';
      this.failure = this.toasts.error(`could not ${task} recipient${reason}`);
      throw failure;
    }
  }

  private tellSaved(words: string): void {
    this.failure?.close();
    this.toasts.success(words);
  }

  private async create(at: OrderAtStore, key: number, fields: RecipientFields): Promise<void> {
    const { order, merchantId } = at;
    const { id } = await this.ask(at, key, fields, () => this.calls.createRecipient(merchantId, order.id, fields));
    this.taken.add(id);
    adopt(order, key, { ...fields, id });
  }

  private async ask<A>({ order }: OrderAtStore, key: number, fields: RecipientFields, call: () => Promise<A>) {
    this.unanswered.set(key, { fields, earlier: order.recipients.map(({ id }) => id) });
    try {
      const answer = await call();
      this.unanswered.delete(key);
      return answer;
    } catch (failure) {
      if (isRefusal(failure)) this.unanswered.delete(key);
      throw failure;
    }
  }

  /** Whether the server has stored a new recipient although its answer got lost. */
  private async findUnanswered({ order, merchantId }: OrderAtStore, key: number): Promise<boolean> {
    const sent = this.unanswered.get(key);
    if (!sent || current(order, key)?.id) return false;
    const { recipients } = await this.calls.get(merchantId, order.id);
    const found = recipients?.find(
      (stored) =>
        !sent.earlier.includes(stored.id) && !this.taken.has(stored.id) && isSame(fieldsOf(stored), sent.fields),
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
