/*
 * Collects the name, phone number and note for a gift. While the customer types, the fields go to
 * the opener through keep, so a draft can outlive a page closed without a result. On submit the
 * browser's rules decide: a form that breaks them shows the error and moves the focus, and a valid
 * one closes the dialog with the phone number in plain form.
 */
import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { plainPhone } from '../../../kit/phone/plain-phone';
import { ModalPageComponent } from '../../../kit/dialogs/modal-page.component';
import { ProblemOfDirective } from '../../../kit/forms/problem-of.directive';

export interface GiftRecipient {
  readonly name: string;
  readonly phoneNumber: string;
  readonly notes: string;
}

/**
 * The inherited fields are what the form starts with. What keep receives is unchecked and may be
 * half typed, with the phone number as it stands in the box.
 */
export interface GiftPageData extends GiftRecipient {
  /** Takes what stands in the fields, after each letter. */
  readonly keep: (typed: GiftRecipient) => void;
}

/**
 * Shared by the draft and the final result, so both are trimmed alike. It reads by the name of the
 * input, not by its template reference.
 */
function recipientIn(form: HTMLFormElement): GiftRecipient {
  const entries = new FormData(form);
  const text = (name: string) => String(entries.get(name) ?? '').trim();
  return { name: text('name'), phoneNumber: text('phoneNumber'), notes: text('notes') };
}

/**
 * Ten digits with an optional 1 in front and single separators between the groups. The pattern
 * attribute has to match the whole value: "+1 (212) 555-0100" passes, "555-0100" lacks the area
 * code and fails. An empty value isn't tested against a pattern, which is why the input is
 * required too. The backslashes are doubled because this is a string.
 */
const PHONE = '\\+?1?[.\\- ]?\\(?\\d{3}\\)?[.\\- ]?\\d{3}[.\\- \\)]?\\d{4}';

/** Asks for the recipient of the gift, with whom it closes; however else it is closed, there is none. */
@Component({
  selector: 'qz-gift-details-page',
  imports: [ModalPageComponent, ProblemOfDirective],
  template: `<qz-modal-page heading="Enter Gift Details">
    <form
      #form
      novalidate
      [class.qz-tried]="showError()"
      (input)="data.keep(recipientIn(form))"
      (submit)="$event.preventDefault(); set(form)"
    >
      <label>
        Recipients Name
        <input
          #name
          name="name"
          required
          autocomplete="off"
          placeholder="Recipients Name (required)"
          [value]="data.name"
        />
      </label>
      <label>
        Recipients Phone Number
        <input
          #phone
          name="phoneNumber"
          type="tel"
          required
          autocomplete="off"
          placeholder="Phone Number (required)"
          [pattern]="phonePattern"
          [value]="data.phoneNumber"
        />
      </label>
      <label>
        Recipients Gift Note
        <textarea
          name="notes"
          rows="4"
          maxlength="250"
          placeholder="What do you want the note to say? (optional)"
          [value]="data.notes"
        ></textarea>
      </label>
      @if (showError()) {
        <p class="qz-error" role="alert" [qzProblemOf]="[name, phone]">
          Please enter a name and a phone number with its area code.
        </p>
      }
      <p>
        For gift delivery, ensure someone is available to provide a legal photo ID on the date and time you select.
        Orders will NOT be left unattended.
      </p>
      <button class="qz-button-solid">Set</button>
    </form>
  </qz-modal-page>`,
  styleUrls: ['../../../kit/forms/text-field.css', './pages.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class GiftDetailsPageComponent {
  protected readonly data = inject<GiftPageData>(DIALOG_DATA);
  private readonly dialog = inject<DialogRef<GiftRecipient>>(DialogRef);

  protected readonly phonePattern = PHONE;
  /**
   * A template reaches only the members of its class, so the function of the module is made one.
   */
  protected readonly recipientIn = recipientIn;
  protected readonly showError = signal(false);

  protected set(form: HTMLFormElement): void {
    // Judged on submit alone, so the error stays while the customer corrects the fields, until he
    // submits again.
    this.showError.set(!form.checkValidity());
    // Goes to the first invalid field in the order of the page and leaves the dialog open.
    if (this.showError()) return form.querySelector<HTMLElement>(':invalid')?.focus();
    const recipient = recipientIn(form);
    // Only the result gets the plain number; the draft given to keep holds it as typed.
    this.dialog.close({ ...recipient, phoneNumber: plainPhone(recipient.phoneNumber) });
  }
}
