/*
 * Supplies the side menu with its data and handles a single press itself, the one for another
 * account. The customer and the layout come in as inputs, the entries from ProfileMenu, and the
 * chosen section stands in ProfilePageService, so a choice made here reaches whatever else reads
 * that service. The component keeps no state of its own.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, inject, input } from '@angular/core';
import { faArrowRightArrowLeft } from '@fortawesome/free-solid-svg-icons/faArrowRightArrowLeft';
import { faPowerOff } from '@fortawesome/free-solid-svg-icons/faPowerOff';
import { faXmark } from '@fortawesome/free-solid-svg-icons/faXmark';
import { CustomerManager } from '../../../core/customer/customer-manager';
import { IconComponent } from '../../../core/display/icon.component';
import type { CustomerModel } from '../../../core/models/customer';
import { BuyerComponent } from '../../../kit/display/buyer.component';
import { StopEventDirective, opensElsewhere } from '../../../kit/display/stop-event.directive';
import { ProfilePageService } from '../../../kit/navigation/profile-page.service';
import { ProfileMenu } from './profile-menu';
import { UserMenuItemComponent } from './user-menu-item.component';

/** The side menu of the account page: who is signed in, and every section. In the phone app it fills the screen. */
@Component({
  selector: 'qz-profile-page-menu',
  imports: [BuyerComponent, IconComponent, StopEventDirective, UserMenuItemComponent],
  templateUrl: './profile-page-menu.component.html',
  styleUrl: './profile-page-menu.component.css',
  host: { '[class.qz-expanded]': 'expandedMenu()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProfilePageMenuComponent {
  readonly customer = input.required<CustomerModel>();
  readonly expandedMenu = input(false, { transform: booleanAttribute });
  /** Leaves the account's screen in the phone app. */
  readonly goBackCallback = input<() => void>();

  protected readonly customers = inject(CustomerManager);
  protected readonly profile = inject(ProfilePageService);
  protected readonly menu = inject(ProfileMenu);
  protected readonly icons = { leave: faPowerOff, close: faXmark, other: faArrowRightArrowLeft };

  protected switchAccount(event: Event): void {
    // ProfileMenu asks for the same key in canSwitchAccount, so the two have to change together.
    // The currentTarget is the element that the handler is bound to, where target might be an icon
    // within it. The browser sets it only while the event is dispatched, so it has to be read
    // before anything is awaited.
    if (!opensElsewhere(event, event.currentTarget as Element)) this.profile.selectOptionByKey('switch_account');
  }
}
