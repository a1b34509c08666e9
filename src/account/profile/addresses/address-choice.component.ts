/*
 * Draws one address of the book as a card with a button to edit it and one to select it. The card
 * changes nothing itself: each press only goes out as an event, and it looks selected once the
 * host passes `isSelected` back in. Both buttons carry the name of the address in their labels,
 * and the list around the cards finds the edit button by a label that begins with "Edit " when it
 * gives the focus back.
 */
import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import type { Address } from '../../../core/models/address';
import { AddressRowComponent } from '../../../locations';

/** An address of the book as one to choose, which can be mended on the way. */
@Component({
  selector: 'qz-address-choice',
  imports: [AddressRowComponent],
  template: `<article [attr.aria-label]="name()" [class.selected]="isSelected()">
    <qz-address-row [address]="row()" [isSelected]="isSelected()" />
    <div>
      <button type="button" class="qz-link-button" [attr.aria-label]="'Edit ' + name()" (click)="edited.emit()">
        Edit
      </button>
      <button
        type="button"
        [class]="isSelected() ? 'qz-button-outline' : 'qz-button-solid'"
        [attr.aria-label]="(isSelected() ? 'Selected ' : 'Select ') + name()"
        (click)="chosen.emit()"
      >
        {{ isSelected() ? 'Selected' : 'Select' }}
      </button>
    </div>
  </article>`,
  styleUrl: '../../../kit/forms/link-button.css',
  styles: `
    article {
      display: grid;
      gap: var(--qz-space-2);
      padding: var(--qz-space-3) var(--qz-space-4);
      border: 1px solid var(--qz-line-color);
      border-radius: var(--qz-radius-3);
    }
    .selected {
      border-color: var(--qz-alt-words, var(--qz-main-alt));
      box-shadow: inset 0 0 0 1px var(--qz-alt-words, var(--qz-main-alt));
    }
    div {
      display: flex;
      gap: var(--qz-space-4);
      align-items: center;
      justify-content: end;
    }
    div > :last-child {
      min-width: 104px;
      margin: 0;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AddressChoiceComponent {
  readonly address = input.required<Address>();
  readonly isSelected = input(false);

  /**
   * Also comes when the card is selected already, since the button stays enabled then.
   */
  readonly chosen = output();
  readonly edited = output();

  /**
   * An empty title counts as none, hence `||` and not `??`.
   */
  protected readonly name = computed(() => this.address().title || 'Home');
  /**
   * A copy with the filled-in title, so that the row and the button labels agree and the address
   * of the book stays untouched.
   */
  protected readonly row = computed(() => ({ ...this.address(), title: this.name() }));
}
