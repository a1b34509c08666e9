/*
 * Draws one popup in place, with no dialog around it. The record goes through `recordFrom` into a
 * signal, and its key selects the component that the template builds; a key outside the three
 * cases leaves the container empty. The sign-up form finds no dialog reference here, which is what
 * keeps its submit from doing anything.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { PopupRecord } from '../../core/rest/answers';
import { AgeVerificationModalComponent } from '../../kit/age/age-verification-modal.component';
import { recordFrom } from '../../kit/state/record-input';
import { CustomPopupComponent } from './custom/custom-popup.component';
import { EmailOptinPopupComponent } from './sms-optin/email-optin-popup.component';

/** How a popup looks, for who writes it. It is no dialog: nothing is sent, remembered or closed. */
@Component({
  selector: 'qz-preview-popup',
  imports: [AgeVerificationModalComponent, CustomPopupComponent, EmailOptinPopupComponent],
  template: `<div class="preview-popup-container">
    @if (popup(); as shown) {
      @switch (shown.key) {
        @case ('custom') {
          <qz-custom-popup [previewPopup]="shown" />
        }
        @case ('age_verification') {
          <qz-age-verification-modal />
        }
        @case ('sms_optin') {
          <qz-email-optin-popup />
        }
      }
    }
  </div>`,
  styles: `
    :host {
      display: block;
      color: var(--qz-ink);
      font: var(--qz-weight) var(--qz-text-2) / var(--qz-line) var(--qz-font);
    }
    /* The age question darkens all that is around it. */
    .preview-popup-container {
      contain: paint;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PreviewPopupComponent {
  static readonly needs = ['preview-popup'] as const;

  /** The popup to show, as the server sends it. */
  readonly previewPopup = input<PopupRecord | string | null>();

  /**
   * Follows the input, so another record swaps the popup while this component stays. Without a
   * record the template draws the bare container.
   */
  protected readonly popup = recordFrom(this.previewPopup);
}
