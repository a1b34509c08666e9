/*
 * Lets a member pick a store through the folded list and shows the pick in the step's title. The
 * list emits a store, the callback input passes it to the owner, and the choice comes back through
 * the checkout status.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import type { ClubFulfiller } from '../../../core/rest/answers';
import type { CheckoutStepComponent } from '../../../kit/steps/checkout-step';
import { richText } from '../../../kit/steps/rich-text';
import { FoldedChoicesComponent } from '../choice/folded-choices.component';
import type { ClubStatus } from './club-status';
import { FulfillerRowComponent } from './fulfiller-row.component';

/**
 * Constant for all instances, so the input of the folded list keeps the same object.
 */
const HOOKS = {
  current: 'current-fulfiller-container',
  arrow: 'select-fulfiller-icon',
  option: 'fulfiller-option',
};

/** From which of its stores a member gets what the club sends. */
@Component({
  selector: 'qz-club-fulfillers-selector',
  imports: [FoldedChoicesComponent, FulfillerRowComponent],
  template: `
    <h4>Great! Where would you like to get the order from?</h4>
    <qz-folded-choices
      [options]="fulfillers()"
      [current]="current()"
      [row]="row"
      [hooks]="hooks"
      (chosen)="fulfillerSelected()?.($event)"
    />
    <ng-template #row let-fulfiller><qz-fulfiller-row [fulfiller]="fulfiller" /></ng-template>
  `,
  styleUrl: './club-step.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ClubFulfillersSelectorComponent implements CheckoutStepComponent {
  readonly checkoutStatus = input.required<ClubStatus>();
  readonly fulfillers = input<readonly ClubFulfiller[]>([]);
  readonly fulfillerSelected = input<(fulfiller: ClubFulfiller) => void>();

  protected readonly hooks = HOOKS;
  /**
   * The folded list compares this with its options by identity, so it marks a store only if the
   * status holds the same object as the fulfillers input.
   */
  protected readonly current = computed(() => this.checkoutStatus().checkoutData.fulfiller);

  /**
   * No store is preselected here: until the status holds one, the step has no value and its title
   * asks for a location.
   */
  readonly hasValue = computed(() => this.current() !== undefined);
  readonly title = computed(() =>
    this.hasValue() ? richText`From: <b>${this.current()?.name}</b>` : richText`Select Location`,
  );
}
