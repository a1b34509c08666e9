import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { CheckoutTermsAndConditionsComponent } from './checkout-terms-and-conditions.component';

/** What stands below the button that places an order. */
@Component({
  selector: 'qz-terms-cc-authorized-container',
  imports: [CheckoutTermsAndConditionsComponent],
  template: `
    <qz-checkout-terms-and-conditions [customTerms]="customTerms()" [context]="context()" />
    @if (!distributor()) {
      <p>
        Your card will be authorized to account for potential adjustments to your order. The final amount will only be
        settled after final confirmation.
      </p>
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--qz-space-3);
      color: var(--qz-ink-soft);
    }
    p {
      margin: 0;
      padding: var(--qz-space-2) var(--qz-space-3);
      border-radius: var(--qz-radius-1);
      background: #ececf0;
      font-size: var(--qz-text-0);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TermsCcAuthorizedContainerComponent {
  readonly distributor = input(false);
  readonly customTerms = input('');
  readonly context = input<string | null>();
}
