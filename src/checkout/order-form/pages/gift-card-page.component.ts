/*
 * Lets the customer enter or change who receives a gift card, starting from the recipient handed
 * in. The fields are left to the browser and are read once, on submit. A wrong email address shows
 * a message and keeps the dialog open, while a valid form closes it with a new record.
 */
import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { ProblemOfDirective } from '../../../kit/forms/problem-of.directive';
import { ModalPageComponent } from '../../../kit/dialogs/modal-page.component';

/**
 * The keys must match the names of the inputs, since the result is built from those names. Null is
 * possible in what comes in; the form gives back '' for an empty box.
 */
export interface GiftCardRecipient {
  readonly to?: string | null;
  readonly email?: string | null;
  readonly notes?: string | null;
}

const WRONG_EMAIL =
  'Please make sure that the email address is valid. You can leave the box empty and we will send the card to you';

/** To whom a gift card goes. It closes with the recipient. */
@Component({
  selector: 'qz-gift-card-page',
  imports: [ModalPageComponent, ProblemOfDirective],
  template: `<qz-modal-page heading="Send to">
    <form #form novalidate (submit)="$event.preventDefault(); set(form)">
      <label>Recipient's name <input name="to" autocomplete="off" [value]="data.to ?? ''" /></label>
      <label>
        Recipient's email address
        <input
          #email
          name="email"
          type="email"
          autocomplete="off"
          [value]="data.email ?? ''"
          [attr.aria-invalid]="problem() !== ''"
        />
      </label>
      <label>Your note <textarea name="notes" rows="4" [value]="data.notes ?? ''"></textarea></label>
      @if (problem(); as reason) {
        <p class="qz-error" role="alert" [qzProblemOf]="email">{{ reason }}</p>
      }
      <button class="qz-button-solid">Set</button>
    </form>
  </qz-modal-page>`,
  styleUrls: ['../../../kit/forms/text-field.css', './pages.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class GiftCardPageComponent {
  protected readonly data = inject<GiftCardRecipient>(DIALOG_DATA);
  private readonly dialog = inject<DialogRef<GiftCardRecipient>>(DialogRef);
  protected readonly problem = signal('');

  protected set(form: HTMLFormElement): void {
    // The novalidate of the form only keeps the browser's own messages away; checkValidity still
    // applies the rule of type="email". The field isn't required, so an empty address passes.
    this.problem.set(form.checkValidity() ? '' : WRONG_EMAIL);
    // The cast checks nothing: an input renamed in the template would silently go missing from the
    // result. The name and the note are passed on untrimmed.
    if (!this.problem()) this.dialog.close(Object.fromEntries(new FormData(form)) as GiftCardRecipient);
  }
}
