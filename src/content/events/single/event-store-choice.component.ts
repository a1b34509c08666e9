/*
 * Offers a select of the participating stores and reports the choice to the event service, whose
 * selected store in turn marks the option. The service alone holds the choice, so nothing is kept
 * here.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { EventService } from '../services/event.service';

/** Chooses the store whose address and map are shown, where several take part. */
@Component({
  selector: 'qz-event-store-choice',
  template: `
    @if (service.hasParticipatingMerchants()) {
      <span>{{ label() }}</span>
      <select #choice aria-label="Store selector" (change)="choose(choice.value)">
        @for (store of stores(); track store.id) {
          <option [value]="store.id" [selected]="store === service.selectedStore()">{{ store.name }}</option>
        }
      </select>
    }
  `,
  styleUrl: '../../../kit/forms/text-field.css',
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      gap: var(--qz-space-2);
      align-items: center;
    }
    select {
      width: auto;
      min-width: 0;
      max-width: 100%;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EventStoreChoiceComponent {
  /** A blank stands before the number of stores. */
  readonly isCountApart = input(false);

  protected readonly service = inject(EventService);
  protected readonly stores = computed(() => this.service.event()?.participating_merchants ?? []);
  /**
   * With three stores the label is "Select Store(3 locations available): ", or "Select Store (3
   * locations available): " when the count stands apart. One store gets plain "Select Store: ".
   */
  protected readonly label = computed(() => {
    const count = this.stores().length;
    const gap = this.isCountApart() ? ' ' : '';
    return `Select Store${count > 1 ? `${gap}(${count} locations available)` : ''}: `;
  });

  /**
   * The value of an option is text, so ids are compared as strings; a number 7 would never equal
   * "7".
   */
  protected choose(id: string): void {
    const store = this.stores().find((one) => String(one.id) === id);
    if (store) this.service.storeSelected(store);
  }
}
