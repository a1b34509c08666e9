/*
 * Edits a note on a draft of its own and gives it back only through Done. The text and the tick of
 * the checkbox start from the note handed in and live in signals until then, so Cancel has nothing
 * to undo. The checkbox appears only where there is an address.
 */
import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import type { AddressRecord } from '../../../core/models/address';
import { ModalPageComponent } from '../../../kit/dialogs/modal-page.component';

/**
 * Used both ways, as the note to start from and as the result. In the result isAttached is false
 * where no address was given, even if the note came in with true.
 */
export interface OrderNote {
  readonly text: string;
  readonly isAttached: boolean;
}

export interface NotesPageData {
  readonly note: OrderNote;
  readonly notesPrefix: string;
  /** The address to which the note may be attached. */
  readonly address?: AddressRecord;
}

/** A note for whoever hands the order over. It closes with the note, or with nothing where all stays as it was. */
@Component({
  selector: 'qz-notes-page',
  imports: [ModalPageComponent],
  template: `<qz-modal-page [heading]="title">
    <label>
      <span class="qz-visually-hidden">{{ title }}</span>
      <textarea #field rows="6" [maxLength]="longest" [value]="text()" (input)="text.set(field.value)"></textarea>
      <small>{{ text().length }}/{{ longest }} characters</small>
    </label>
    @if (data.address; as address) {
      <label class="qz-check">
        <input #attach type="checkbox" [checked]="isAttached()" (change)="isAttached.set(attach.checked)" />
        <span>
          Attach note to this address:
          <span class="qz-address">{{ address.title }} {{ address.street_address }}</span>
          <span class="qz-address">{{ address.city }}, {{ address.state }}, {{ address.zipcode }}</span>
        </span>
      </label>
    }
    <footer>
      <button type="button" class="qz-button-outline" (click)="dialog.close()">Cancel</button>
      <button
        type="button"
        class="qz-button-solid"
        (click)="dialog.close({ text: text().trim(), isAttached: !!data.address && isAttached() })"
      >
        Done
      </button>
    </footer>
  </qz-modal-page>`,
  styleUrls: ['../../../kit/forms/text-field.css', './pages.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NotesPageComponent {
  protected readonly data = inject<NotesPageData>(DIALOG_DATA);
  protected readonly dialog = inject<DialogRef<OrderNote>>(DialogRef);

  /**
   * Limits what can be typed. A longer text handed in is still shown whole, as maxLength doesn't
   * cut a value set by code. The counter shows the length before trimming, so blanks at the ends
   * count.
   */
  protected readonly longest = 274;
  /**
   * Fields are set up in the order they are written, so data has to stand above this one. "Pickup"
   * gives "Pickup Notes"; an empty prefix leaves "Notes", without the blank in front.
   */
  protected readonly title = `${this.data.notesPrefix} Notes`.trim();
  protected readonly text = signal(this.data.note.text);
  protected readonly isAttached = signal(this.data.note.isAttached);
}
