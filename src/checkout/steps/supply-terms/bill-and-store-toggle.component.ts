/*
 * Shows a checkbox that sends an order to storage or takes it out again. The state belongs to the
 * parent: a change is reported through the callback, and the words beside the box follow the input
 * and not the box.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import type { CheckoutStepComponent } from '../../../kit/steps/checkout-step';

/** Lets a business pay for goods now and leave them in the supplier's storage. */
@Component({
  selector: 'qz-distributor-payment-terms',
  template: `
    <label>
      <input
        #box
        type="checkbox"
        data-hook="bill-and-store-toggle"
        [checked]="isPutInStorage()"
        (change)="putInStorageToggled()?.(box.checked)"
      />
      {{
        isPutInStorage() ? 'Unselect in order to not store this order' : 'I would like to send this order to storage'
      }}
    </label>
  `,
  styles: `
    label {
      display: flex;
      align-items: center;
      gap: var(--qz-space-3);
      min-height: var(--qz-target);
      cursor: pointer;
    }
    input {
      flex: none;
      width: 20px;
      height: 20px;
      margin: 0;
      accent-color: var(--qz-main-alt);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BillAndStoreToggleComponent implements CheckoutStepComponent {
  readonly isPutInStorage = input(false);
  /**
   * Optional: without it, a change of the box goes unreported.
   */
  readonly putInStorageToggled = input<(isPutInStorage: boolean) => void>();

  /**
   * Both answers are valid, ticked or not, so the step counts as filled from the start.
   */
  readonly hasValue = computed(() => true);
}
