import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  booleanAttribute,
  computed,
  effect,
  inject,
  input,
  output,
  signal,
  untracked,
} from '@angular/core';
import { faPowerOff } from '@fortawesome/free-solid-svg-icons/faPowerOff';
import { faXmark } from '@fortawesome/free-solid-svg-icons/faXmark';
import { ConfigManagerService } from '../../../core/configuration/config-manager.service';
import { CustomerManager } from '../../../core/customer/customer-manager';
import { IconComponent } from '../../../core/display/icon.component';
import { ProfilePageService } from '../../../kit/navigation/profile-page.service';
import { ProfileMenu } from '../menu/profile-menu';
import { UserMenuItemComponent } from '../menu/user-menu-item.component';

const CLOSING_MS = 300;

const USER_TYPES: Readonly<Record<string, string>> = {
  distributor_user: 'Sales Rep',
  merchant_app_user: 'Customer',
  user: 'Customer',
};

/** The account's menu as a panel: under the icon of the page's header, or in the narrow account page itself. */
@Component({
  selector: 'qz-profile-icon-dropdown',
  imports: [IconComponent, UserMenuItemComponent],
  templateUrl: './profile-icon-dropdown.component.html',
  styleUrl: './profile-icon-dropdown.component.css',
  host: { '[class.qz-block]': 'displayAsBlock()', '(document:keydown.escape)': 'close()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProfileIconDropdownComponent {
  readonly visible = input(false, { transform: booleanAttribute });
  /** Flows in the page in place of lying over it. */
  readonly displayAsBlock = input(false, { transform: booleanAttribute });
  /** The control that opened the panel and gets the focus back. */
  readonly opener = input<HTMLElement>();
  /** The panel begins to close. Whoever presses its opener from now on wants it back. */
  readonly closeStart = output();
  /** After the panel has closed. */
  readonly closeEvent = output();

  private readonly config = inject(ConfigManagerService);
  private readonly customers = inject(CustomerManager);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  protected readonly profile = inject(ProfilePageService);
  protected readonly menu = inject(ProfileMenu);

  private readonly selected = computed(
    () => `${this.profile.getSelectedOption()?.key}/${this.profile.getSelectedSubOption()?.key}`,
  );
  protected readonly customer = computed(() => this.customers.getCustomer());
  protected readonly business = computed(() => {
    const name = this.config.portfolioMode && this.customer().merchant?.name;
    const type = this.config.currentEntityUserType.raw ?? '';
    return name ? `${USER_TYPES[type] ?? type} / ${name}` : '';
  });
  /** Closed panels are hidden, so that no key reaches them, once their movement has ended. */
  protected readonly state = signal<'open' | 'closing' | 'closed'>('closed');
  protected readonly icons = { close: faXmark, leave: faPowerOff };
  private closing?: ReturnType<typeof setTimeout>;

  constructor() {
    effect(() => {
      const isOpen = this.visible();
      untracked(() => (isOpen ? this.open() : this.close()));
    });
    let before = untracked(this.selected);
    effect(() => {
      const selected = this.selected();
      // It would lie over the section that was chosen.
      if (selected !== before && !this.displayAsBlock()) untracked(() => this.close());
      before = selected;
    });
    inject(DestroyRef).onDestroy(() => clearTimeout(this.closing));
  }

  protected close(): void {
    if (this.state() !== 'open') return;
    if (this.host.contains(document.activeElement)) this.opener()?.focus();
    this.state.set('closing');
    this.closeStart.emit();
    this.closing = setTimeout(() => {
      this.state.set('closed');
      this.closeEvent.emit();
    }, CLOSING_MS);
  }

  protected signOut(): void {
    void this.customers.signOut();
    this.close();
  }

  private open(): void {
    clearTimeout(this.closing);
    this.state.set('open');
  }
}
