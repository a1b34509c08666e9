/*
 * Derives a store's type icon and second address line from its record, and offers an output
 * through which the store is chosen. It holds no state of its own: a new record renews both
 * values, and what becomes of a choice is up to the parent. Other cards embed it as their common
 * part.
 */
import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { faArrowRight } from '@fortawesome/free-solid-svg-icons/faArrowRight';
import { faPhone } from '@fortawesome/free-solid-svg-icons/faPhone';
import { IconComponent } from '../../core/display/icon.component';
import { StopEventDirective } from '../../kit/display/stop-event.directive';
import { address2ndLine } from '../address/address-text';
import { PhoneFormatPipe } from '../info-page/phone-format.pipe';
import { MerchantStatusComponent } from '../store-status/merchant-status.component';
import { merchantTypeIcon } from '../store-status/merchant-type-icon';
import type { ListedStore } from '../store/listed-store';

/** What one has to know of a store to go there, and the button that chooses it. */
@Component({
  selector: 'qz-merchant-card-base',
  imports: [IconComponent, MerchantStatusComponent, PhoneFormatPipe, StopEventDirective],
  templateUrl: './merchant-card-base.component.html',
  styleUrl: './merchant-card-base.component.css',
  host: { role: 'group', 'aria-label': 'Store option' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MerchantCardBaseComponent {
  /**
   * Has no value until the parent has bound it, and reading it earlier throws. The computed values
   * below are lazy, so they don't touch it while the class is being built.
   */
  readonly merchant = input.required<ListedStore>();
  readonly isCurrent = input(false);
  readonly canSelectStore = input(false);
  readonly fullWidthName = input(false);
  /** Whether the card around is drawn up; without a value it can't be moved. */
  readonly isOpen = input<boolean>();

  readonly onSelectStore = output<ListedStore>();

  /**
   * A template reaches members of its class but not imports, hence this field.
   */
  protected readonly icons = { phone: faPhone, select: faArrowRight };
  protected readonly typeIcon = computed(() => merchantTypeIcon(this.merchant()));
  protected readonly address = computed(() => address2ndLine(this.merchant().address, true));
}
