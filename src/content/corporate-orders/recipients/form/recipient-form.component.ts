import { ChangeDetectionStrategy, Component, booleanAttribute, computed, inject, input, output } from '@angular/core';
import { faFloppyDisk } from '@fortawesome/free-solid-svg-icons/faFloppyDisk';
import { faTrashCan } from '@fortawesome/free-solid-svg-icons/faTrashCan';
import { IconComponent } from '../../../../core/display/icon.component';
import { ToastService } from '../../../../core/toasts/toast.service';
import type { CorporateOrderRecipient } from '../../order/corporate-order';
import { type RecipientField, fieldsOf, isBlank, textOf } from '../recipient-fields';

interface FormField {
  readonly name: RecipientField;
  readonly label: string;
  readonly type?: 'email' | 'tel';
  readonly hook?: string;
  /** Nothing can be delivered without it. */
  readonly isNeeded?: boolean;
}

const ROWS: readonly (readonly FormField[])[] = [
  [
    { name: 'name', label: 'Name', hook: 'name-field', isNeeded: true },
    { name: 'email', label: 'email', hook: 'email-field', type: 'email' },
    { name: 'phone_number', label: 'Phone Number', hook: 'phone-field', type: 'tel' },
  ],
  [
    { name: 'street_address', label: 'Street Address', isNeeded: true },
    { name: 'city', label: 'City', isNeeded: true },
    { name: 'state', label: 'State', isNeeded: true },
    { name: 'zipcode', label: 'Zip Code', isNeeded: true },
    { name: 'apt', label: 'Apt.' },
  ],
];

/**
 * One recipient. Each letter goes to the owner of the list, so that nothing typed is lost with the form, and whenever
 * the focus leaves a field the owner is asked to save.
 */
@Component({
  selector: 'qz-recipient-form',
  imports: [IconComponent],
  templateUrl: './recipient-form.component.html',
  styleUrls: ['../../../../kit/forms/text-field.css', './recipient-form.component.css'],
  host: {
    role: 'group',
    tabindex: '-1',
    '[attr.aria-label]': '"Recipient " + (idx() + 1)',
    '(focusout)': 'saveOnLeaving($event)',
  },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RecipientFormComponent {
  /** The place in the list. */
  readonly idx = input.required<number>();
  readonly recipient = input.required<CorporateOrderRecipient>();
  /** While a request about this recipient is under way. */
  readonly isBusy = input(false, { transform: booleanAttribute });
  /** The server has not taken what stands here. */
  readonly hasFailed = input(false, { transform: booleanAttribute });

  readonly onUpdateRecipient = output<{ readonly field: RecipientField; readonly text: string }>();
  readonly onSaveRecipient = output();
  readonly onRemoveRecipient = output<number>();

  private readonly toasts = inject(ToastService);

  protected readonly icons = { save: faFloppyDisk, remove: faTrashCan };
  protected readonly rows = ROWS;
  protected readonly textOf = textOf;
  protected readonly fields = computed(() => fieldsOf(this.recipient()));

  save(): void {
    if (isBlank(this.fields())) this.toasts.error("Recipient fields can't be empty");
    else this.onSaveRecipient.emit();
  }

  protected type(field: RecipientField, control: EventTarget | null): void {
    this.onUpdateRecipient.emit({ field, text: (control as HTMLInputElement).value });
  }

  protected saveOnLeaving({ relatedTarget }: FocusEvent): void {
    // A recipient who is about to be removed need not be stored first.
    const isLeaving = relatedTarget instanceof Element && relatedTarget.matches('.qz-remove');
    if (!isLeaving) this.onSaveRecipient.emit();
  }
}
