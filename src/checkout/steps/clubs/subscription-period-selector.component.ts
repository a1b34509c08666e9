/*
 * Offers the possible lengths of a membership, counted in billing cycles, with 0 for one that has
 * no end. The folded list works on the plain numbers, and the row template turns each into words.
 * A choice goes out through the callback input and returns by way of the checkout status.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { periodText } from '../../../kit/sold/period-text';
import type { CheckoutStepComponent } from '../../../kit/steps/checkout-step';
import { richText } from '../../../kit/steps/rich-text';
import { FoldedChoicesComponent } from '../choice/folded-choices.component';
import type { ClubStatus } from './club-status';

const HOOKS = {
  current: 'current-subscription-period-container',
  arrow: 'select-address-icon',
  option: 'subscription-period-option',
};

/** Whether a membership ends by itself. */
@Component({
  selector: 'qz-subscription-period-selector',
  imports: [FoldedChoicesComponent],
  template: `
    <h4>Choose the subscription period</h4>
    <qz-folded-choices
      [options]="periods()"
      [current]="currentPeriod()"
      [row]="row"
      [hooks]="hooks"
      (chosen)="cycleChanged()?.($event)"
    />
    <ng-template #row let-cycles>{{ textOf(cycles) }}</ng-template>
  `,
  styleUrl: './club-step.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SubscriptionPeriodSelectorComponent implements CheckoutStepComponent {
  readonly checkoutStatus = input.required<ClubStatus>();
  /** The name of a cycle: "Monthly". */
  readonly billingCycle = input<string | null>();
  readonly limitedCycleOptions = input<readonly number[]>([]);
  /**
   * Also receives 0 when the endless membership is chosen, so a handler must not take 0 for a
   * missing value.
   */
  readonly cycleChanged = input<(cycles: number) => void>();

  protected readonly hooks = HOOKS;
  /**
   * The endless choice is put in front: options 3 and 6 give 0, 3, 6, and without any options 0
   * alone remains.
   */
  protected readonly periods = computed(() => [0, ...this.limitedCycleOptions()]);
  /**
   * Falls back to the 0 that heads the list, so something is marked before any choice is made.
   */
  protected readonly currentPeriod = computed(() => this.checkoutStatus().checkoutData.limited_cycles ?? 0);

  /** Nothing is missing from a membership without an end. */
  readonly hasValue = computed(() => this.currentPeriod() !== 0 || undefined);
  readonly title = computed(() => richText`Subscription period`);

  protected textOf(cycles: number): string {
    return periodText(cycles, this.billingCycle());
  }
}
