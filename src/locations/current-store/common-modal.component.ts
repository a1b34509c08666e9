/*
 * Draws the message that openCommonModal opens and turns the pressed button into the result of the
 * dialog. The texts come in as dialog data, and the result goes back through the DialogRef to
 * whoever opened it. A dialog that is dismissed passes neither handler, so its result stays
 * undefined.
 */
import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import type { CommonModalData } from './open-common-modal';

/** A message with one or two buttons. Closes with whether the shopper wants to go on. */
@Component({
  selector: 'qz-common-modal',
  template: `
    <div class="address-selector-dialog qz-own-content">
      @if (data.title) {
        <h2>{{ data.title }}</h2>
      }
      <p class="qz-body">{{ data.message }}</p>
      <div class="qz-actions">
        <button type="button" class="qz-button-outline" data-hook="common-modal-close" (click)="onCloseClick()">
          {{ data.closeButtonText }}
        </button>
        @if (data.continueButtonText) {
          <button
            type="button"
            class="qz-button-solid qz-primary-alt-background"
            data-hook="common-modal-continue"
            (click)="onContinueClick()"
          >
            {{ data.continueButtonText }}
          </button>
        }
      </div>
    </div>
  `,
  styleUrl: '../../kit/dialogs/confirmation-popup.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CommonModalComponent {
  protected readonly data = inject<CommonModalData>(DIALOG_DATA);
  private readonly dialog = inject<DialogRef<boolean>>(DialogRef);

  /**
   * False is an answer of its own: callers can tell it from undefined, which stands for no answer.
   */
  onCloseClick(): void {
    this.dialog.close(false);
  }

  /**
   * Can be reached only when the data has a continueButtonText, because the template leaves the
   * button out otherwise.
   */
  onContinueClick(): void {
    this.dialog.close(true);
  }
}
