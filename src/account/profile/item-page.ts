import { DestroyRef, computed, effect, inject, untracked } from '@angular/core';
import { CustomerManager } from '../../core/customer/customer-manager';
import { type ProfileItem, ProfilePageService } from '../../kit/navigation/profile-page.service';
import { type LatestLoad, latestLoad } from '../../kit/state/latest-load';

interface ItemPage<R> {
  /** Where the page's address does not name the record. */
  readonly itemId?: () => string | undefined;
  /** False: there is nothing to load. */
  readonly isWanted?: () => boolean;
  readonly fetch: (id: string) => Promise<R>;
}

/**
 * The record that a section of the account shows alone. It is loaded once for each customer and the business that he
 * acts for, and gives the page its title.
 */
export function itemPage<R extends ProfileItem>({ itemId, isWanted, fetch }: ItemPage<R>): LatestLoad<R> {
  const customers = inject(CustomerManager);
  const profile = inject(ProfilePageService);
  const load = latestLoad<R>();
  let isOpen = false;

  const question = computed(
    () => {
      const { isReady, id, merchant } = customers.getCustomer();
      const item = itemId ? itemId() : profile.itemId;
      return isReady && item && isWanted?.() !== false
        ? { item, customer: `${id ?? ''} for ${merchant?.id ?? ''}` }
        : undefined;
    },
    { equal: (one, other) => one?.item === other?.item && one?.customer === other?.customer },
  );

  effect(() => {
    const asked = question();
    if (!asked) return;
    isOpen = true;
    // Another record, or that of somebody else, must not stand there under the new one's number.
    load.clear();
    untracked(() => void load.run(() => fetch(asked.item)));
  });
  effect(() => {
    const record = load.value();
    if (isOpen) untracked(() => profile.setActiveItem(record));
  });
  inject(DestroyRef).onDestroy(() => {
    load.clear();
    if (isOpen) profile.clearActiveItem();
  });
  return load;
}
