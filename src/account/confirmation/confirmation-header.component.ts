/*
 * Supplies the thanks at the top of a confirmation with its icons and with the list in which the
 * purchase can be found later. The list follows from the purchase's contextType through
 * PURCHASE_LISTS, and is computed anew when another purchase is bound.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { faArrowRight } from '@fortawesome/free-solid-svg-icons/faArrowRight';
import { faArrowUpRightFromSquare } from '@fortawesome/free-solid-svg-icons/faArrowUpRightFromSquare';
import { faCircleCheck } from '@fortawesome/free-solid-svg-icons/faCircleCheck';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { IconComponent } from '../../core/display/icon.component';
import { SafeHtmlDirective } from '../../kit/html/safe-html.directive';
import { PageNavigationDirective } from '../../kit/navigation/page-navigation.directive';
import type { ConfirmationDetails } from './confirmation-details';
import { PURCHASE_LISTS } from './purchase-lists';

/** The thanks for a purchase, and the way to where the buyer finds it later. */
@Component({
  selector: 'qz-confirmation-header',
  imports: [IconComponent, PageNavigationDirective, SafeHtmlDirective],
  templateUrl: './confirmation-header.component.html',
  styleUrl: './confirmation-header.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ConfirmationHeaderComponent {
  readonly confirmationDetails = input.required<ConfirmationDetails>();

  /**
   * Read once at creation and not a signal, so list does not react if the mode changes afterwards.
   */
  protected readonly appMode = inject(ConfigManagerService).isMobileApp;
  /**
   * Undefined in the mobile app whatever the kind, so the template has to cope with a missing
   * list.
   */
  protected readonly list = computed(() =>
    this.appMode ? undefined : PURCHASE_LISTS[this.confirmationDetails().contextType],
  );
  protected readonly checkIcon = faCircleCheck;
  protected readonly linkIcon = faArrowUpRightFromSquare;
  protected readonly arrowIcon = faArrowRight;
}
