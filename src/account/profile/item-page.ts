import { DestroyRef, Injectable, computed, effect, inject, untracked } from '@angular/core';
import { CustomerManager } from '../../core/customer/customer-manager';
import { type ProfileItem, ProfilePageService } from '../../kit/navigation/profile-page.service';
import { type LatestLoad, latestLoad } from '../../kit/state/latest-load';
import { isRefusal } from '../../core/rest/request-outcome';

interface ItemPage<R> {
  /** Where the page's address does not name the record. */
  readonly itemId?: () => string | undefined;
  /** False: there is nothing to load. */
  readonly isWanted?: () => boolean;
  readonly fetch: (id: string) => Promise<R>;
}

interface Question {
  readonly item: string;
  readonly customer: string;
}

/** For whom a record was opened last: its page stays while he signs out and another one signs in. */
@Injectable({ providedIn: 'root' })
class LastQuestion {
  asked?: Question;
}

/**
 * The record that a section of the account shows alone. It is loaded once for each customer and the business that he
 * acts for, and gives the page its title.
 */
export function itemPage<R extends ProfileItem>({ itemId, isWanted, fetch }: ItemPage<R>): LatestLoad<R> {
  const customers = inject(CustomerManager);
  const profile = inject(ProfilePageService);
  const last = inject(LastQuestion);
  const load = latestLoad<R>();
  let isOpen = false;

  const question = computed<Question | undefined>(
    () => {
      const { isReady, id, merchant } = customers.getCustomer();
      const item = itemId ? itemId() : profile.itemId;
      return isReady && item && isWanted?.() !== false
        ? { item, customer: `${id ?? ''} for ${merchant?.id ?? ''}` }
        : undefined;
    },
    { equal: (one, other) => one?.item === other?.item && one?.customer === other?.customer },
  );

  /** A customer who signs in on the page of another one's record sees his own list in its place. */
  const lookUp = async ({ item }: Question, isOfAnother: boolean): Promise<R> => {
    try {
      return await fetch(item);
    } catch (failure) {
      if (isOfAnother && isRefusal(failure) && question()?.item === item) profile.closeItem();
      throw failure;
    }
  };

  effect(() => {
    const asked = question();
    if (!asked) return;
    const isOfAnother = last.asked?.item === asked.item && last.asked.customer !== asked.customer;
    last.asked = asked;
    isOpen = true;
    // Another record, or that of somebody else, must not stand there under the new one's number.
    load.clear();
    untracked(() => void load.run(() => lookUp(asked, isOfAnother)));
  });
  effect(() => {
    const record = load.value();
    if (isOpen) untracked(() => profile.setActiveItem(record));
  });
  inject(DestroyRef).onDestroy(() => {
    load.clear();
    if (!isOpen) return;
    // A customer who signs in again goes on with the same record: the page's address still names it.
    if (customers.getCustomer().isLoggedIn) profile.clearActiveItem();
    else profile.setActiveItem(undefined);
  });
  return load;
}
