import { ChangeDetectionStrategy, Component, type Type, computed, inject, signal } from '@angular/core';
import { CustomerManager } from '../../../core/customer/customer-manager';
import { loadPatiently } from '../../../shared/load-patiently';
import { ToastService } from '../../../core/toasts/toast.service';
import { LateComponentDirective } from '../../../kit/display/late-component.directive';
import { errorText } from '../../../shared/error-text';
import { leavePage } from '../../../shared/leave-page';
import { isStoreSite, profilePage } from '../../../shared/store-pages';

interface PageWithAccount {
  readonly customerProfileContainer?: { open(closeOthers: boolean): void };
}

/** The way to the account in the header of a page: for visitors a link to the login, for customers a menu. */
@Component({
  selector: 'qz-profile-icon',
  imports: [LateComponentDirective],
  templateUrl: './profile-icon.component.html',
  styleUrl: './profile-icon.component.css',
  host: { '[class.open]': 'visible()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProfileIconComponent {
  private readonly customers = inject(CustomerManager);
  private readonly toasts = inject(ToastService);

  protected readonly customer = computed(() => this.customers.getCustomer());
  protected readonly visible = signal(false);
  /** Most visits never open the menu. */
  protected readonly menu = signal<Type<unknown> | undefined>(undefined);
  protected readonly isAwaited = computed(() => this.visible() && !this.menu());
  private isAskedFor = false;

  protected async press(): Promise<void> {
    // Who presses again because nothing has come yet does not mean to close it.
    if (this.isAwaited()) return;
    this.visible.update((isVisible) => !isVisible);
    const { isLoggedIn } = await this.customers.whenKnown();
    if (!this.visible()) return;
    if (isLoggedIn) return this.prepare();
    this.visible.set(false);
    this.goToLogin();
  }

  /** A pointer or the focus on the button says that the menu will soon be wanted. */
  protected async prepare(): Promise<void> {
    if (this.isAskedFor || !this.customer().isLoggedIn) return;
    this.isAskedFor = true;
    try {
      const module = await loadPatiently(() => import('./profile-icon-dropdown.component'));
      this.menu.set(module.ProfileIconDropdownComponent);
    } catch (failure) {
      if (this.visible()) this.toasts.error(errorText(failure));
      this.visible.set(false);
      this.isAskedFor = false;
    }
  }

  protected readonly listeners = { closeStart: () => this.visible.set(false) };

  /** A sign-in on the shop's own page does not count on a merchant's page, which has a panel for that. */
  private goToLogin(): void {
    const { customerProfileContainer: panel } = (window.ostrelWidget ?? {}) as PageWithAccount;
    if (panel && !isStoreSite()) panel.open(true);
    else leavePage(profilePage({}));
  }
}
