import { Injectable, computed, inject } from '@angular/core';
import { ProductListsService } from '../../../kit/lists/product-lists.service';
import { type ProfileOption, ProfilePageService } from '../../../kit/navigation/profile-page.service';
import { PROFILE_SECTIONS } from '../profile-sections';

/** Whether the entry leads to a list of products in the shop in place of a section. */
export const isProductList = (key: string, parentKey: string | undefined): boolean =>
  parentKey === 'my_lists' || key === 'stored_items';

/** The entries that lead somewhere, each with those of its parts that do. */
function offered(options: readonly ProfileOption[], parentKey?: string): ProfileOption[] {
  return options.flatMap((option) => {
    if (option.isHiddenFromMenu) return [];
    const subOptions = offered(option.subOptions ?? [], option.key);
    const leadsOn = subOptions.length > 0 || PROFILE_SECTIONS.has(option.key) || isProductList(option.key, parentKey);
    return leadsOn ? [{ ...option, subOptions }] : [];
  });
}

/** What the menus of the account list: its sections and the customer's own lists of products. */
@Injectable({ providedIn: 'root' })
export class ProfileMenu {
  private readonly profile = inject(ProfilePageService);

  readonly options = computed(() => offered(this.profile.userMenuOptions));
  readonly canSwitchAccount = computed(
    () => PROFILE_SECTIONS.has('switch_account') && this.profile.doesOptionExist('switch_account'),
  );

  constructor() {
    inject(ProductListsService)
      .getListsObservable()
      .subscribe((lists) => this.profile.setMyListsSubItems(lists));
  }
}
