/*
 * Reads a tip typed as text and hands it back as a number through the dialog. Submitting passes
 * the field's text to the parser; a text it can't take marks the field and keeps the dialog open.
 * Cancel closes it without a result.
 */
import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { ProblemOfDirective } from '../../../kit/forms/problem-of.directive';
import { typedAmount } from '../../steps/tip/typed-amount';

/** Asks for a tip of one's own. It closes with the amount; nothing typed is none. */
@Component({
  selector: 'qz-custom-tip',
  imports: [ProblemOfDirective],
  template: `
    <form novalidate (submit)="$event.preventDefault(); set(field.value)">
      <label>
        Enter Your Tip ($)
        <input
          #field
          inputmode="decimal"
          autocomplete="off"
          placeholder="Your tip"
          [value]="before"
          [attr.aria-invalid]="isWrong()"
        />
      </label>
      @if (isWrong()) {
        <p class="qz-error" role="alert" [qzProblemOf]="field">Please enter an amount between $0 and $9999.99</p>
      }
      <footer>
        <button type="button" class="qz-button-outline" (click)="dialog.close()">Cancel</button>
        <button class="qz-button-solid">Set</button>
      </footer>
    </form>
  `,
  styleUrls: ['../../../kit/forms/text-field.css', './pages.css'],
  styles: `
    form {
      padding: var(--qz-space-5);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CustomTipComponent {
  protected readonly dialog = inject<DialogRef<number>>(DialogRef);
  /**
   * The text that the field shows at first, handed in by the opener as a string and not as a
   * number.
   */
  protected readonly before = inject<string>(DIALOG_DATA);
  protected readonly isWrong = signal(false);

  protected set(text: string): void {
    const amount = typedAmount(text);
    // Set on both outcomes, so a corrected amount also clears the error of the try before.
    this.isWrong.set(amount === undefined);
    // Zero becomes undefined here, so the opener can't tell a tip of 0 from Cancel.
    if (!this.isWrong()) this.dialog.close(amount || undefined);
  }
}
