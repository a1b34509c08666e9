/*
 * Turns a press on a menu entry into one of four things: a screen or dialog of the phone app, a
 * list of products, the unfolding of the entries below, or the choice of a section. They are tried
 * in this order, and the first that fits ends the press. The pressed key and the chosen section
 * are kept in ProfilePageService, where all entries share them; whether all parts are listed is
 * known to the single entry alone. Deleting a list is a separate path that asks for confirmation
 * first.
 */
import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  Injector,
  booleanAttribute,
  computed,
  forwardRef,
  inject,
  input,
  signal,
} from '@angular/core';
import { faAngleDown } from '@fortawesome/free-solid-svg-icons/faAngleDown';
import { faTrashCan } from '@fortawesome/free-solid-svg-icons/faTrashCan';
import { ConfigManagerService } from '../../../core/configuration/config-manager.service';
import { CustomerManager } from '../../../core/customer/customer-manager';
import { IconComponent } from '../../../core/display/icon.component';
import { ToastService } from '../../../core/toasts/toast.service';
import { ElementActionsService } from '../../../kit/actions/element-actions.service';
import { PopupManagerService } from '../../../kit/dialogs/popup-manager.service';
import { BeautifyKeyPipe } from '../../../kit/display/beautify-key.pipe';
import { StopEventDirective, opensElsewhere } from '../../../kit/display/stop-event.directive';
import { ProductListsService } from '../../../kit/lists/product-lists.service';
import { type ProfileOption, ProfilePageService } from '../../../kit/navigation/profile-page.service';
import { onceDrawn } from '../../../kit/state/once-drawn';
import { errorText } from '../../../shared/error-text';
import { isProductList } from './profile-menu';

const FEW = 5;

/** One entry of the account's menus, with its own entries below it while it is open. */
@Component({
  selector: 'qz-user-menu-item',
  imports: [BeautifyKeyPipe, IconComponent, StopEventDirective, forwardRef(() => UserMenuItemComponent)],
  templateUrl: './user-menu-item.component.html',
  styleUrl: './user-menu-item.component.css',
  host: { role: 'listitem' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class UserMenuItemComponent {
  readonly option = input.required<ProfileOption>();
  readonly parentOptionKey = input<string>();
  /** On the account page itself the customer may also delete his lists. */
  readonly isProfilePage = input(false, { transform: booleanAttribute });

  private readonly config = inject(ConfigManagerService);
  private readonly profile = inject(ProfilePageService);
  private readonly lists = inject(ProductListsService);
  private readonly actions = inject(ElementActionsService);
  private readonly popups = inject(PopupManagerService);
  private readonly toasts = inject(ToastService);
  private readonly injector = inject(Injector);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  /**
   * The title of the product page and the question before a deletion use these same words.
   */
  private readonly name = computed(() => new BeautifyKeyPipe().transform(this.option().key));
  protected readonly showAll = signal(false);
  protected readonly subOptions = computed(() => this.option().subOptions ?? []);
  /**
   * With 7 parts the first 5 are listed and hasMore is true; with exactly 5 all are listed and
   * hasMore is false.
   */
  protected readonly listed = computed(() => (this.showAll() ? this.subOptions() : this.subOptions().slice(0, FEW)));
  protected readonly hasMore = computed(() => this.subOptions().length > FEW);
  protected readonly href = computed(() => this.profile.getSectionHref(this.option().key, this.parentOptionKey()));
  protected readonly isSelected = computed(() => {
    const { key } = this.option();
    // An entry that was unfolded by a press counts as selected although no section of it has been
    // chosen yet.
    if (this.profile.menuItemPressedOptionKey === key) return true;
    // An open invoice belongs to the invoices, and these to the billing.
    return [key, ...this.subOptions().map((part) => part.key)].some((one) => this.profile.isOptionSelected(one));
  });
  /**
   * Narrower than isProductList: stored_items leads to products as well, but can be deleted only
   * if it stands below my_lists.
   */
  protected readonly canDelete = computed(() => this.isProfilePage() && this.parentOptionKey() === 'my_lists');
  /**
   * Only the wording differs. Both kinds of list go through deleteProductList.
   */
  protected readonly deletion = computed(() =>
    this.lists.DEFAULT_PRODUCT_LISTS.includes(this.option().key) ? 'Clear list' : 'Delete list',
  );
  protected readonly icons = { down: faAngleDown, bin: faTrashCan };

  protected press(event: Event): void {
    if (opensElsewhere(event, event.currentTarget as Element)) return;
    const { key } = this.option();
    // openScreen acts and also answers whether it did. If so, the section chosen before is reset
    // and the press ends here.
    if (this.config.isMobileApp && this.openScreen(key)) return this.profile.resetSelectedOption();
    // Asked before the parts are counted, so an entry that leads to products opens them even if it
    // has parts.
    if (isProductList(key, this.parentOptionKey())) {
      this.actions.performAction('openProducts', { title: this.name(), query_params: { list_name: key } });
    } else if (this.subOptions().length) {
      // A second press on the same entry folds it again. As there is one key for the whole menu,
      // pressing another entry replaces it.
      this.profile.setMenuItemPressedOptionKey(this.profile.menuItemPressedOptionKey === key ? undefined : key);
      // In a menu as high as a phone, they may lie below its edge.
      onceDrawn(this.injector, () => this.host.scrollIntoView({ block: 'nearest' }));
    } else {
      // Without this, isSelected would go on marking an entry unfolded earlier beside the section
      // that is chosen now.
      this.profile.setMenuItemPressedOptionKey(undefined);
      this.profile.selectOptionByKey(key, { shouldUpdateHistory: true, parentOptionKey: this.parentOptionKey() });
    }
  }

  /** Links follow the Enter key alone, and without an address not even that one; this one is spoken of as a button. */
  protected pressByKey(event: Event): void {
    // Enter on a link with an address makes the browser send a click of its own, and the press
    // would run twice. The click sent below takes the same way as that of a pointer.
    event.preventDefault();
    (event.currentTarget as HTMLElement).click();
  }

  protected async deleteList(): Promise<void> {
    // A popup that fails counts as a no, so nothing is deleted without a clear answer.
    const isMeant = await this.popups
      .openConfirmationPopup({ title: `${this.deletion()} "${this.name()}"?`, confirmText: this.deletion() })
      .catch(() => false);
    if (!isMeant) return;
    try {
      // The entry is not taken out of the menu here: ProfileMenu passes on the lists that the same
      // service publishes.
      await this.lists.deleteProductList(this.option().key);
    } catch (failure) {
      this.toasts.error(errorText(failure));
    }
  }

  /** The phone app has dialogs and screens of its own in place of some sections. */
  private openScreen(key: string): boolean {
    // Not awaited, so true is returned before the dialog is there. openPaymentMethods catches its
    // own failures, which no caller would see.
    if (key === 'payment_methods') void this.openPaymentMethods();
    else if (key === 'order_history') this.actions.performAction('goToState', { state: 'orderHistory' });
    else return false;
    return true;
  }

  private async openPaymentMethods(): Promise<void> {
    try {
      // The payment code is fetched only when it is wanted. A failed download ends in the same
      // message as a dialog that does not open.
      const { PaymentMethodsService } = await import('../../../payments');
      // After an await there is no injection context and inject() would throw, so the services
      // come from the injector kept in the field.
      const sender = this.injector.get(CustomerManager).getCustomer();
      await this.injector.get(PaymentMethodsService).openPaymentMethodsManagementModal({ sender });
    } catch (failure) {
      this.toasts.error(errorText(failure));
    }
  }
}
