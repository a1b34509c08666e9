import { Injectable, inject } from '@angular/core';
import { generateGuid } from '../../shared/guid';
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

/** Sent along, it tells the server that a request is the same as one before, which it then answers in the same way. */
export interface RequestName {
  readonly qz_request_guid: string;
}

interface OpenChange {
  readonly name: RequestName;
  /** That of the first try, which knows how things stood before. */
  readonly search: Search<unknown>;
}

const NOTHING_TO_SEE = () => Promise.resolve(undefined);

/** Changes something once, whatever the line does. */
@Injectable({ providedIn: 'root' })
export class LostAnswers {
  private readonly session = inject(CustomerSession);
  /** What may have been done. */
  private readonly open = new Map<unknown, OpenChange>();
  private customer?: string;

  /**
   * Sends a change. When no answer comes, it looks whether the change was made. As long as that is open, the next try of
   * the same looks first, and fails while nobody can tell.
   *
   * @param change names it: two tries with the same name mean the same change
   * @param send for what can't be looked for, it takes the request's name along
   */
  async sendOrFind<Answer, Found = Answer>(
    change: unknown,
    send: (name: RequestName) => PromiseLike<Answer>,
    search: Search<Found> = NOTHING_TO_SEE,
  ): Promise<Answer | Found> {
    this.forgetOthers();
    const earlier = this.open.get(change);
    const attempt = earlier ?? { name: { qz_request_guid: generateGuid() }, search };
    const look = () => lookWith(attempt.search as Search<Found>);
    const late = earlier && (await look());
    if (late) return this.close(change, late);
    try {
      return this.close(change, await send(attempt.name));
    } catch (failure) {
      // The first try may have come through just now: the second is refused because of it.
      if (isRefusal(failure) && !earlier) throw failure;
      this.open.set(change, attempt);
      const found = await look().catch(() => undefined);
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
