import { Injectable, inject } from '@angular/core';
import { isRefusal } from '../rest/request-outcome';
import { CustomerSession } from './customer-session';

/** Gives what tells that it was done. Nothing, and a refusal, say that it was not. */
type Search<Found> = () => PromiseLike<Found | undefined | false>;

async function lookWith<Found>(search: Search<Found>): Promise<Found | undefined> {
  try {
    return (await search()) || undefined;
  } catch (failure) {
    if (isRefusal(failure)) return undefined;
    throw failure;
  }
}

/** Changes something once, whatever the line does. */
@Injectable({ providedIn: 'root' })
export class LostAnswers {
  private readonly session = inject(CustomerSession);
  /** What may have been done, with the first try's way to find out: it knows how things stood before. */
  private readonly open = new Map<unknown, Search<unknown>>();
  private customer?: string;

  /**
   * Sends a change. When no answer comes, it looks whether the change was made. As long as that is open, the next try of
   * the same looks first, and fails while nobody can tell.
   *
   * @param change names it: two tries with the same name mean the same change
   */
  async sendOrFind<Answer, Found = Answer>(
    change: unknown,
    send: () => PromiseLike<Answer>,
    search: Search<Found>,
  ): Promise<Answer | Found> {
    this.forgetOthers();
    const earlier = this.open.get(change) as Search<Found> | undefined;
    const late = earlier && (await lookWith(earlier));
    if (late) return this.close(change, late);
    try {
      return this.close(change, await send());
    } catch (failure) {
      // The first try may have come through just now: the second is refused because of it.
      if (isRefusal(failure) && !earlier) throw failure;
      const first = earlier ?? search;
      this.open.set(change, first);
      const found = await lookWith(first).catch(() => undefined);
      if (found || isRefusal(failure)) this.open.delete(change);
      if (!found) throw failure;
      return found;
    }
  }

  private close<Answer>(change: unknown, answer: Answer): Answer {
    this.open.delete(change);
    return answer;
  }

  /** What one customer has sent says nothing about the next one's. */
  private forgetOthers(): void {
    const { id, merchant } = this.session.getCustomer();
    const customer = [id, merchant?.id].join();
    if (customer !== this.customer) this.open.clear();
    this.customer = customer;
  }
}
