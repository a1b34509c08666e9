/*
 * Shows one button for each way of receiving an order, built from a fixed list. A tap writes the
 * chosen type to the state shared by the picker's screens and then opens the store list. Back
 * returns to the location step and leaves that state as it is, so the address found there is kept.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { faBox } from '@fortawesome/free-solid-svg-icons/faBox';
import { faStore } from '@fortawesome/free-solid-svg-icons/faStore';
import { faTruck } from '@fortawesome/free-solid-svg-icons/faTruck';
import { IconComponent } from '../../../core/display/icon.component';
import { NamedByDirective } from '../../../kit/display/named-by.directive';
import { States } from '../../../screens';
import type { OfferType } from '../../../shared/offer-types';
import { MultiStorePickerMain } from './multi-store-picker-main';
import { PickerBarComponent } from './picker-bar.component';

/** Asks how the order is to reach the shopper: not every store does all of it. */
@Component({
  selector: 'qz-picker-offer-type',
  imports: [IconComponent, NamedByDirective, PickerBarComponent],
  template: `
    <qz-picker-bar (back)="goBack()" />
    <section aria-label="multi-store-select" [qzNamedBy]="title">
      <h1 #title>How would you like to receive your order?</h1>
      @for (choice of choices; track choice.type) {
        <button
          type="button"
          class="qz-choice"
          [attr.aria-label]="choice.label"
          [qzNamedBy]="words"
          (click)="setOfferType(choice.type)"
        >
          <qz-icon [icon]="choice.icon" />
          <span #words>{{ choice.text }}</span>
        </button>
      }
    </section>
  `,
  styleUrl: './picker.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PickerOfferTypeScreenComponent {
  private readonly states = inject(States);
  private readonly main = inject(MultiStorePickerMain);

  /**
   * `as const` keeps each `type` a literal, which `setOfferType` needs: widened to string it would
   * not fit `OfferType`. The loop tracks by `type`, so it has to stay unique. `label` is the fixed
   * `aria-label` and may differ from the visible `text`, as 'pickup' does.
   */
  protected readonly choices = [
    { type: 'pick_up', text: 'Pick up from the store', label: 'pickup', icon: faStore },
    { type: 'delivery', text: 'Deliver it to me', label: 'Deliver it to me', icon: faTruck },
    { type: 'shipping', text: 'Shipping', label: 'Shipping', icon: faBox },
  ] as const;

  /**
   * Replaces the 'delivery' that the shared state starts with; a tap on Shipping makes it
   * 'shipping'. It is set before the move, so the list never opens with the earlier value.
   */
  protected setOfferType(type: OfferType): void {
    this.main.offerType.set(type);
    this.states.go('multistore.merchantList');
  }

  protected goBack(): void {
    this.states.go('multistore.location');
  }
}
