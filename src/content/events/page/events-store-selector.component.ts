/*
 * Offers the stores of a chain in a select box and emits the whole record of the one chosen. Until
 * then a hidden, disabled option serves as the prompt, so the choice cannot be taken back to none.
 */
import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import type { MerchantConfiguration, MerchantRecord } from '../../../core/configuration/global-config';

/** Chooses one store of the chain. */
@Component({
  selector: 'qz-events-store-selector',
  template: `
    <select #choice aria-label="Choose store" (change)="choose(choice.value)">
      <option value="" disabled selected hidden>Choose store</option>
      @for (store of stores(); track store.id) {
        <option [value]="store.id">{{ store.name }}</option>
      }
    </select>
  `,
  styleUrl: '../../../kit/forms/text-field.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EventsStoreSelectorComponent {
  readonly associatedMerchants = input<readonly MerchantConfiguration[]>([]);
  readonly storeSelected = output<MerchantRecord>();

  /**
   * Configurations without a merchant drop out, as flatMap adds nothing for an empty list.
   */
  protected readonly stores = computed(() => this.associatedMerchants().flatMap(({ merchant }) => merchant ?? []));

  protected choose(id: string): void {
    // The select box gives its value as text, so ids are compared as text.
    const store = this.stores().find((one) => String(one.id) === id);
    if (store) this.storeSelected.emit(store);
  }
}
