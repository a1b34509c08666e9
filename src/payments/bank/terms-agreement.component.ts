/*
 * Ties a checkbox to a two-way model, so a parent can read the agreement as well as set or clear
 * it. The link lies inside the label, yet a click on it only follows the link and does not tick
 * the box. Agreement starts as false.
 */
import { ChangeDetectionStrategy, Component, model } from '@angular/core';
import { storeTerms } from '../../kit/merchant/store-terms';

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

  protected readonly address = storeTerms('getTermsOfServicePage');
}
