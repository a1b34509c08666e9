/*
 * Frames projected content with a heading, a line for the problem, and Cancel and Save.
 * Submitting, by button or Enter key, stops the browser's own submission and emits an event; the
 * parent then checks the entry and closes the dialog itself. Cancel closes it directly, without a
 * result.
 */
import { DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';

/** What the small dialogs around one entry of the profile have in common. */
@Component({
  selector: 'qz-profile-edit-form',
  template: `
    <form novalidate (submit)="$event.preventDefault(); saved.emit()">
      <h2>Edit {{ what() }}</h2>
      <ng-content />
      <p id="qz-profile-edit-problem" role="alert">{{ problem() }}</p>
      <div>
        <button type="button" class="qz-button-outline" (click)="dialog.close()">Cancel</button>
        <button type="submit" class="qz-button-solid">Save</button>
      </div>
    </form>
  `,
  styles: `
    form {
      display: grid;
      gap: var(--qz-space-3);
      padding: var(--qz-space-5);
    }
    h2 {
      margin: 0;
      font-size: var(--qz-text-4);
      font-weight: var(--qz-weight-strong);
    }
    /* Keeps its line, so that the buttons stay under the finger. */
    p {
      min-height: 1.5em;
      margin: 0;
      color: var(--qz-bad);
      font-size: var(--qz-text-1);
    }
    div {
      display: flex;
      gap: var(--qz-space-3);
    }
    button {
      flex: 1;
      margin: 0;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProfileEditFormComponent {
  readonly what = input.required<string>();
  /** Why the entry can't be saved. */
  readonly problem = input('');
  /**
   * Carries no value and doesn't close anything: the parent holds the entry and may refuse it.
   */
  readonly saved = output();

  /**
   * The same dialog that the parent component injects, because this form is rendered inside it.
   */
  protected readonly dialog = inject<DialogRef>(DialogRef);
}
