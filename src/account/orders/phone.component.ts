/*
 * Draws a tel: link for a store's number, which also stands in the tooltip and in the label for
 * screen readers. Without a number nothing is drawn.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { faPhone } from '@fortawesome/free-solid-svg-icons/faPhone';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { IconComponent } from '../../core/display/icon.component';
import { TooltipDirective } from '../../kit/display/tooltip.directive';

/** Calls the store. */
@Component({
  selector: 'qz-phone',
  imports: [IconComponent, TooltipDirective],
  template: `
    @if (called(); as number) {
      <a
        class="qz-button-outline"
        [href]="'tel:' + number"
        [qzTooltip]="number"
        [attr.aria-label]="text() + ' ' + number"
        ><qz-icon [icon]="icon" /> {{ text() }}</a
      >
    }
  `,
  styleUrl: './contact-button.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PhoneComponent {
  readonly text = input('Call Us');
  /** By default that of the store on whose page this is. */
  readonly number = input<string | null>();

  private readonly config = inject(ConfigManagerService);
  protected readonly icon = faPhone;
  /**
   * Only null and undefined fall back to the number of the current store. An empty text passed in
   * is kept and, being falsy, hides the link even if the store has a number.
   */
  protected readonly called = computed(
    () => this.number() ?? (this.config.currentMerchant?.phone_number as string | undefined),
  );
}
