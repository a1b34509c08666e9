/*
 * Offers the plans of a club as buttons and marks those found in the checkout data. A click hands
 * the plan to the callback input; the owner decides what that does to the choice, and the marks
 * and the title follow from the status.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { sameId } from '../../../core/models/same-id';
import type { ClubAddon } from '../../../core/rest/answers';
import type { CheckoutStepComponent } from '../../../kit/steps/checkout-step';
import { richText } from '../../../kit/steps/rich-text';
import { ChoiceComponent } from '../choice/choice.component';
import { AddonRowComponent } from './addon-row.component';
import type { ClubStatus } from './club-status';

/** Which of its plans somebody who joins a club wants. */
@Component({
  selector: 'qz-addons-selector',
  imports: [AddonRowComponent, ChoiceComponent],
  template: `
    <h4>Choose plan:</h4>
    @for (addon of addons(); track addon.id) {
      <button
        qz-choice
        data-hook="addon-option"
        [attr.aria-label]="addon.description"
        [isSelected]="isSelected(addon)"
        (click)="addonSelected()?.(addon)"
      >
        <qz-addon-row [addon]="addon" [cycle]="checkoutStatus().order?.cycle" />
      </button>
    }
  `,
  styleUrl: './club-step.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AddonsSelectorComponent implements CheckoutStepComponent {
  readonly checkoutStatus = input.required<ClubStatus>();
  readonly addons = input<readonly ClubAddon[]>([]);
  readonly addonSelected = input<(addon: ClubAddon) => void>();

  /**
   * A missing list counts as an empty one, so the members below need no check of their own.
   */
  private readonly chosen = computed(() => this.checkoutStatus().checkoutData.addons ?? []);

  readonly hasValue = computed(() => this.chosen().length > 0);
  /**
   * Several chosen plans are joined by a bare comma: 'Red' and 'White' give 'Red,White'.
   */
  readonly title = computed(() =>
    this.hasValue()
      ? richText`Selected plan: <b>${this.chosen()
          .map(({ description }) => description)
          .join(',')}</b>`
      : richText`Choose plan`,
  );

  protected isSelected({ id }: ClubAddon): boolean {
    // Compares by id, so plans that were loaded anew still match the chosen ones.
    return this.chosen().some((addon) => sameId(addon.id, id));
  }
}
