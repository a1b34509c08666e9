/*
 * Lists the customer's saved addresses as buttons and reports a click through a callback input. It
 * keeps no selection of its own: the marked button, the title and the state of the next button are
 * all computed from the checkout status, so they change only once the owner has put the address
 * there.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import type { Address } from '../../../core/models/address';
import { sameId } from '../../../core/models/same-id';
import type { CheckoutStepComponent, NextButtonState } from '../../../kit/steps/checkout-step';
import type { CheckoutStatus } from '../../../kit/steps/checkout-status';
import { richText } from '../../../kit/steps/rich-text';
import { ChoiceComponent } from '../choice/choice.component';

/** Where the order goes: one of the customer's saved addresses. */
@Component({
  selector: 'qz-saved-address-step',
  imports: [ChoiceComponent],
  template: `
    @for (address of addresses(); track address.id) {
      @let isOutside = undeliverableAddresses().has(address.id);
      <button
        qz-choice
        [isSelected]="isSelected(address)"
        [disabled]="isOutside"
        (click)="addressSelected()?.(address, true)"
      >
        <b>{{ address.title }}</b>
        {{ address.full_address }}
        @if (isOutside) {
          <small>Address outside delivery range</small>
        }
      </button>
    } @empty {
      <p>You have no saved address yet.</p>
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--qz-space-2);
    }
    p {
      margin: 0;
    }
    small {
      display: block;
      color: var(--qz-bad);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SavedAddressStepComponent implements CheckoutStepComponent {
  readonly checkoutStatus = input.required<CheckoutStatus>();
  /**
   * The template looks up address.id with has, which compares strictly: a set holding '7' does not
   * disable the address with id 7.
   */
  readonly undeliverableAddresses = input<ReadonlySet<unknown>>(new Set());
  /**
   * Clicks pass true as the second argument, asking to advance. Without a callback a click does
   * nothing.
   */
  readonly addressSelected = input<(address: Address, advance?: boolean) => void>();

  protected readonly addresses = computed(() => this.checkoutStatus().customer.addresses);

  readonly hasValue = computed(() => Boolean(this.checkoutStatus().checkoutData.address));
  readonly nextButtonState = computed<NextButtonState>(() => (this.hasValue() ? 'enabled' : 'disabled'));
  /**
   * Names the chosen address by title and full address, or invites to choose while there is none.
   */
  readonly title = computed(() => {
    const { address } = this.checkoutStatus().checkoutData;
    if (!address) return richText`Choose a <b>Delivery</b> Address`;
    return richText`To <b>${address.title} at ${address.full_address}</b>`;
  });

  protected isSelected({ id }: Address): boolean {
    const { address } = this.checkoutStatus().checkoutData;
    // Ids are compared, not objects, so a copy of the address is still marked. The first check
    // keeps address.id from being read when nothing is chosen; null ids become undefined for
    // sameId.
    return address !== undefined && sameId(address.id ?? undefined, id ?? undefined);
  }
}
