/*
 * Edits one text field of the checkout's data, by default the order note. The current text is read
 * from checkoutStatus under fieldName, and each input event passes the whole text to notesAdded.
 * The title repeats the note only where a titlePrefix is set.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import type { CheckoutStepComponent } from '../../../kit/steps/checkout-step';
import type { CheckoutStatus } from '../../../kit/steps/checkout-status';
import { richText } from '../../../kit/steps/rich-text';

const PLACEHOLDER = 'Order notes, instructions to find your address or anything else we may need to know';
/** What a phone has room for. */
const SHORT_PLACEHOLDER = 'Order notes, directions …';
/**
 * Offer types without an entry are used in the title as they are: 'pick_up' gives "pickup notes?",
 * 'delivery' gives "delivery notes?".
 */
const OFFER_WORDS: Readonly<Record<string, string>> = { pick_up: 'pickup', purchase_order: 'order' };

/** A line of text for whoever handles the order. */
@Component({
  selector: 'qz-order-notes',
  template: `
    <input
      #field
      type="text"
      name="orderNotes"
      [placeholder]="hint()"
      [attr.aria-label]="placeholder()"
      [value]="note()"
      (input)="notesAdded()?.(field.value)"
    />
  `,
  styleUrl: '../../../kit/forms/text-field.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OrderNotesComponent implements CheckoutStepComponent {
  readonly checkoutStatus = input.required<CheckoutStatus>();
  readonly notesAdded = input<(note: string) => void>();
  readonly titlePrefix = input('');
  /** The key of the checkout's data under which the text is kept. */
  readonly fieldName = input('order_note');
  readonly placeholder = input(PLACEHOLDER);

  /**
   * Only the default text is swapped for the short one; a placeholder set by the parent is shown
   * in full. The aria-label keeps the long text in both cases.
   */
  protected readonly hint = computed(() =>
    this.placeholder() === PLACEHOLDER ? SHORT_PLACEHOLDER : this.placeholder(),
  );
  protected readonly note = computed(() => {
    const data = this.checkoutStatus().checkoutData as Readonly<Record<string, unknown>>;
    return (data[this.fieldName()] ?? '') as string;
  });

  /**
   * A note is voluntary, so the step counts as filled even when it is empty.
   */
  readonly hasValue = computed(() => true);
  readonly title = computed(() => {
    const prefix = this.titlePrefix();
    if (prefix) return this.note() ? richText`${prefix} <b>${this.note()}</b>` : richText`<b>${prefix}</b>`;
    if (this.fieldName() === 'po_number') return richText`Add <b>PO Number?</b>`;
    const { offer_type = '' } = this.checkoutStatus().checkoutData;
    return richText`Add <b>${OFFER_WORDS[offer_type] ?? offer_type} notes?</b>`;
  });
}
