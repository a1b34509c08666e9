import { ChangeDetectionStrategy, Component, computed, inject, input, output, viewChild } from '@angular/core';
import { ConfigManagerService } from '../../../core/configuration/config-manager.service';
import { DateFieldComponent } from '../../../kit/forms/date-field.component';
import type { CheckoutStepComponent } from '../../../kit/steps/checkout-step';
import { richText } from '../../../kit/steps/rich-text';
import { storeDay } from '../../../shared/store-time';

/** As people write a day, whatever their time zone. */
const written = (day: string) => new Date(`${day}T12:00:00Z`).toLocaleDateString(undefined, { timeZone: 'UTC' });

/** The step that asks for a birthday. */
@Component({
  selector: 'qz-date-handler',
  imports: [DateFieldComponent],
  template: `
    <qz-date-field
      label="Please enter your birthday"
      [day]="initialDate()"
      [latest]="today"
      (dayChanged)="dateChanged.emit($event || undefined)"
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DateHandlerComponent implements CheckoutStepComponent {
  /** A day of the calendar; empty as long as none is known. */
  readonly initialDate = input('');
  readonly dateChanged = output<string | undefined>();

  private readonly config = inject(ConfigManagerService);
  private readonly field = viewChild.required(DateFieldComponent);
  protected readonly today = storeDay(new Date());

  readonly hasValue = computed(() => this.initialDate() !== '' || undefined);
  readonly canCheckout = computed(() => !this.field().isUnfinished());
  readonly title = computed(() => {
    if (this.initialDate()) return richText`Birthday <b>${written(this.initialDate())}</b>`;
    const isRequired = this.config.currentMerchant?.['validate_date_of_birth_on_checkout'];
    return richText`Add your <b>birthday ${isRequired ? '(required)' : ''}</b>`;
  });
}
