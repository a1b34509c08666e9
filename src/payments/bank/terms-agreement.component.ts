import { ChangeDetectionStrategy, Component, inject, model, signal } from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { safeAddress } from '../../shared/leave-page';

/** Asks for agreement to the store's terms, which open in a window of their own. */
@Component({
  selector: 'qz-terms-agreement',
  template: `<label
    ><input #box type="checkbox" [checked]="accepted()" (change)="accepted.set(box.checked)" /> I agree to the
    <a target="_blank" rel="noopener" [attr.href]="address()">terms of service</a></label
  >`,
  styles: `
    label {
      display: block;
      padding: var(--qz-space-2) 0;
    }
    input {
      width: 20px;
      height: 20px;
      margin: 0 var(--qz-space-1) 0 0;
      vertical-align: text-bottom;
    }
    a {
      color: inherit;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TermsAgreementComponent {
  readonly accepted = model(false);

  protected readonly address = signal<string | undefined>(undefined);

  constructor() {
    const { merchantId } = inject(ConfigManagerService);
    if (merchantId == null) return;
    // Without its page the sentence stands without a link.
    inject(VornNetService)
      .getTermsOfServicePage(merchantId)
      .then(
        ({ url }) => this.address.set(safeAddress(url)),
        () => undefined,
      );
  }
}
