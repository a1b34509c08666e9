import { Injectable, computed, inject, signal } from '@angular/core';
import { leavePage } from '../../shared/leave-page';
import { Logger } from '../../shared/logger';
import { PageAddress } from '../../shared/page-address';
import { PROFILE_PAGE, SHOP_PAGE, storeOrigin } from '../../shared/store-pages';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { B2bPaymentSettingsService } from '../supply-link/b2b-payment-settings.service';
import { BrowserUtil } from '../../core/utilities/browser-util';
import { StringUtil } from '../utilities/string-util';
import { AccountAddress } from './account-address';
import {
  type NamedList,
  type ProfileEntityType,
  type ProfileItem,
  type ProfileListener,
  type ProfileOption,
  type SectionPlace,
  type SelectionOptions,
  listsOfItem,
  productListOption,
  profileOptions,
} from './profile-options';

export type { ProfileItem, ProfileListener, ProfileOption, SelectionOptions } from './profile-options';

/**
 * What the account page shows: its menu, the chosen section and the open item. The page's address says the same, so
 * that links, reloads and the way back work.
 */
@Injectable({ providedIn: 'root' })
export class ProfilePageService {
  private readonly address = inject(AccountAddress);
  private readonly configuration = inject(ConfigManagerService);
  private readonly paymentSettings = inject(B2bPaymentSettingsService);

  private readonly lists = signal<readonly ProfileOption[] | undefined>(undefined);
  private readonly selectedOption = signal<ProfileOption | undefined>(undefined);
  private readonly selectedSubOption = signal<ProfileOption | undefined>(undefined);
  private readonly item = signal<ProfileItem | undefined>(undefined);
  private readonly count = signal<number | undefined>(undefined);
  private readonly pressedKey = signal<string | undefined>(undefined);
  private readonly trail = signal<readonly string[]>([]);
  private readonly listeners = new Set<ProfileListener>();

  /**
   * The account stands on a page that is about something else, in a panel or on a screen of the phone app: the page's
   * address is left alone.
   *
   * @param address that of the account page, with the section to begin with
   */
  standApart(place: Element, address: string | URL = storeOrigin() + PROFILE_PAGE): void {
    this.address.standApart(address, place);
    this.setCurrentOptionFromUrl();
  }

  private readonly table = computed(() =>
    profileOptions(this.configuration.storeCreditNickname, () => this.paysInvoicesByItself),
  );

  private readonly visible = computed(() => {
    const type = this.configuration.businessType as ProfileEntityType;
    return this.table()
      .filter(({ visibility }) => visibility.includes(type))
      .map((option): ProfileOption => {
        if (option.key === 'my_lists') return { ...option, subOptions: this.lists() };
        const subOptions = option.originalSubOptions?.filter(
          ({ visibility, shouldDisplay }) => visibility.includes(type) && (!shouldDisplay || shouldDisplay()),
        );
        return subOptions ? { ...option, subOptions } : option;
      });
  });

  get menuOptions(): readonly ProfileOption[] {
    return this.table();
  }

  /** The options that the present entity's customers see, hidden ones included. */
  get allUserOptions(): readonly ProfileOption[] {
    return this.visible();
  }

  get userMenuOptions(): readonly ProfileOption[] {
    return this.allUserOptions.filter((option) => !option.isHiddenFromMenu);
  }

  getOptionByKey(key: string | undefined): ProfileOption | undefined {
    return this.allUserOptions.find((option) => option.key === key);
  }

  getSubOptionByKey(key: string | undefined): ProfileOption | undefined {
    return this.allUserOptions.flatMap((option) => option.subOptions ?? []).find((option) => option.key === key);
  }

  getAnyOptionByKey(key: string | undefined): ProfileOption | undefined {
    return this.getOptionByKey(key) ?? this.getSubOptionByKey(key);
  }

  doesOptionExist(key: string): boolean {
    return this.getAnyOptionByKey(key) !== undefined;
  }

  setMyListsSubItems(lists: readonly NamedList[]): void {
    this.lists.set(lists.filter(({ list_name }) => list_name !== 'stored_items').map(productListOption));
  }

  listsContainFavorites(lists: readonly NamedList[]): boolean {
    return lists.some(({ list_name }) => list_name === 'favorites');
  }

  /** Chooses a section. Where the account can't be seen, this leaves for it. */
  selectOptionByKey(key: string, { shouldUpdateHistory = true, parentOptionKey }: SelectionOptions = {}): void {
    if (this.isSeen) this.select(key, parentOptionKey, shouldUpdateHistory);
    else leavePage(this.getSectionHref(key, parentOptionKey));
  }

  /** Selects the section that the address names, or else the first one; in the phone app the menu. */
  setCurrentOptionFromUrl(): void {
    const { isMobileApp } = this.configuration;
    if (isMobileApp && !this.address.standsApart) return;
    const address = this.address.read();
    const [named, part] = [address.get('section'), address.get('sub_section')];
    if (isMobileApp && !named) return this.resetSelectedOption();
    // A shortened link to a record, without its number, still leads to the list that has it.
    const list = address.get('item_id') ? undefined : (this.listOfItem(part) ?? this.listOfItem(named));
    if (list) return this.select(list[0], list[1], false);
    const option = this.getOptionByKey(named);
    const subOption = option?.subOptions?.find(({ key }) => key === part);
    const chosen = subOption ?? option ?? this.userMenuOptions[0];
    if (chosen) this.select(chosen.key, subOption && option?.key, false);
  }

  getSelectedOption(): ProfileOption | undefined {
    return this.selectedOption();
  }

  getSelectedSubOption(): ProfileOption | undefined {
    return this.selectedSubOption();
  }

  resetSelectedOption(): void {
    this.selectedOption.set(undefined);
  }

  isOptionSelected(key: string): boolean {
    return (
      key === this.selectedOption()?.key || key === this.selectedSubOption()?.key || this.isItemOfOptionSelected(key)
    );
  }

  /** Whether an item of that section is open. */
  isItemOfOptionSelected(key: string): boolean {
    const open = [this.selectedOption()?.key];
    if (key === 'invoices') open.push(this.selectedSubOption()?.key);
    return open.some((option) => listsOfItem(option)[0]?.[0].trim() === key);
  }

  /** The list to which the section belongs that shows a record alone. */
  get listOfOpenItem(): SectionPlace | undefined {
    return this.listOfItem(this.selectedSubOption()?.key) ?? this.listOfItem(this.selectedOption()?.key);
  }

  private listOfItem(key: string | undefined): SectionPlace | undefined {
    return listsOfItem(key).find(([list]) => this.doesOptionExist(list));
  }

  get activeParentSectionKey(): string | undefined {
    return this.selectedSubOption() && this.selectedOption()?.key;
  }

  /**
   * Calls back at once with the selected option, and with the selected key after each selection that changes the
   * page's address. Gives the function that ends it.
   */
  onChange(callback: ProfileListener): () => void {
    this.listeners.add(callback);
    callback(this.selectedOption());
    return () => this.listeners.delete(callback);
  }

  get menuItemPressedOptionKey(): string | undefined {
    return this.pressedKey();
  }

  setMenuItemPressedOptionKey(key: string | undefined): void {
    this.pressedKey.set(key);
  }

  goToItem(key: string, itemId: string | number, parentKey?: string): void {
    if (this.isSeen) this.select(key, parentKey, true, itemId);
    else leavePage(this.getItemHref(key, itemId, parentKey));
  }

  /** Shows the list in place of the record that is open, also where nobody sees the account right now. */
  closeItem(): void {
    const list = this.listOfOpenItem;
    if (list) this.select(list[0], list[1], true);
  }

  get activeItem(): ProfileItem | undefined {
    return this.item();
  }

  setActiveItem(item: ProfileItem | undefined): void {
    this.item.set(item);
  }

  clearActiveItem(): void {
    const left = this.item()?.id;
    this.item.set(undefined);
    // The section of an item clears it while it leaves, when the address may already name the next one.
    if (this.configuration.isMobileApp || !this.itemId || (left !== undefined && String(left) !== this.itemId)) return;
    this.address.replace(this.address.read().remove('item_id'));
  }

  get itemId(): string | undefined {
    return this.address.get('item_id');
  }

  /** One user of the business, whom the address names in place of the list of all. */
  get singleUserId(): string | undefined {
    return this.address.get('single-user') || undefined;
  }

  get itemsCount(): number | undefined {
    return this.count();
  }

  setItemsCount(count: number | undefined): void {
    this.count.set(count);
  }

  /** Texts that the shown section adds to the page's title. Assign a new list: a `push` redraws nothing. */
  get breadCrubmbs(): readonly string[] {
    return this.trail();
  }

  set breadCrubmbs(texts: readonly string[]) {
    this.trail.set(texts);
  }

  resetBreadcrumbs(): void {
    this.trail.set([]);
  }

  get isProfilePage(): boolean {
    return this.address.isOfPage;
  }

  private get isSeen(): boolean {
    return this.configuration.isMobileApp || this.address.isOfAccount;
  }

  getSectionHref(key: string, parentKey?: string): string {
    if (parentKey === 'my_lists' || key === 'stored_items') {
      const shop = new PageAddress(storeOrigin() + SHOP_PAGE).set('list_name', key);
      return String(key === 'stored_items' ? shop.set('order', 'name asc') : shop);
    }
    const address = new PageAddress(storeOrigin() + PROFILE_PAGE).set('section', parentKey ?? key);
    if (parentKey) address.set('sub_section', key);
    return String(this.addInitialParams(address, this.getSubOptionByKey(key)));
  }

  getItemHref(key: string, itemId: string | number, parentKey?: string): string {
    return `${this.getSectionHref(key, parentKey)}&item_id=${encodeURIComponent(itemId)}`;
  }

  private select(key: string, parentKey: string | undefined, updateAddress: boolean, itemId?: string | number): void {
    const { isMobileApp } = this.configuration;
    this.resetBreadcrumbs();
    const before = this.selectedSubOption() ?? this.selectedOption();
    this.selectedSubOption.set(parentKey ? this.getSubOptionByKey(key) : undefined);
    this.selectedOption.set(this.getOptionByKey(parentKey ?? key));
    // The same section stays as it is, and would not count its items again.
    if (before?.key !== key) this.setItemsCount(undefined);
    this.setPageTitle();
    if (!updateAddress) return;
    if (!isMobileApp || this.address.standsApart) this.showInAddress(key, parentKey, itemId ?? this.item()?.id);
    for (const listener of [...this.listeners]) listener(key);
  }

  /** One selection makes one entry of the browser's history, so that one step back undoes it. */
  private showInAddress(key: string, parentKey: string | undefined, itemId: string | number | undefined): void {
    const address = this.address.read();
    address.url.search = '';
    address.set('section', parentKey ?? key);
    if (parentKey) address.set('sub_section', key);
    if (itemId !== undefined) address.set('item_id', itemId);
    this.address.push(this.addInitialParams(address, this.selectedSubOption()));
  }

  private addInitialParams(address: PageAddress, option: ProfileOption | undefined): PageAddress {
    for (const [name, value] of Object.entries(option?.initialParams ?? {})) address.set(name, value);
    return address;
  }

  private setPageTitle(): void {
    if (this.address.standsApart) return;
    const keys = [this.selectedOption()?.key, this.selectedSubOption()?.key].filter((key) => key !== undefined);
    if (!this.selectedOption()) {
      Logger.error('[ProfilePageService] setPageTitle - No selected option');
      return;
    }
    BrowserUtil.setPageTitle(StringUtil.toTitleCase(keys.map((key) => key.replaceAll('_', ' ')).join(' - ')));
  }

  private get paysInvoicesByItself(): boolean {
    const isApproved = Boolean(this.configuration.supplyLinkMetadata.approved_for_auto_payments);
    return isApproved && this.paymentSettings.allowInvoiceAutoPayments;
  }
}
