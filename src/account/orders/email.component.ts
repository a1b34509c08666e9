/*
 * Draws a mailto link whose address comes from the email input or, failing that, from the current
 * merchant's configuration. With neither there, the template draws nothing.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { faEnvelope } from '@fortawesome/free-solid-svg-icons/faEnvelope';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { IconComponent } from '../../core/display/icon.component';
import { TooltipDirective } from '../../kit/display/tooltip.directive';

/** Writes to the store. */
@Component({
  selector: 'qz-email',
  imports: [IconComponent, TooltipDirective],
  template: `
    @if (addressee(); as email) {
      <a
        class="qz-button-outline"
        [href]="'mailto:' + email"
        [qzTooltip]="email"
        [attr.aria-label]="text() + ' ' + email"
        ><qz-icon [icon]="icon" /> {{ text() }}</a
      >
    }
  `,
  styleUrl: './contact-button.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EmailComponent {
  readonly text = input('Email Us');
  /** By default that of the store on whose page this is. */
  readonly email = input<string | null>();

  private readonly config = inject(ConfigManagerService);
  protected readonly icon = faEnvelope;
  /**
   * The fallback applies to null and undefined alone. An empty string passed in is kept, and as
   * the template tests for a truthy value, it hides the link instead of bringing up the merchant's
   * address.
   */
  protected readonly addressee = computed(
    () => this.email() ?? (this.config.currentMerchant?.email as string | undefined),
  );
}
