/*
 * Draws the picture, the words and the buttons of the message it receives as dialog data. A
 * pressed button closes the dialog with its index, and NotificationPopup translates that back into
 * an action or an answer. The buttons must therefore stay in the order in which the message lists
 * them.
 */
import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import type { ShownNotification } from './notification-popup';

/** A message with its picture. It is closed with the place of the pressed button. */
@Component({
  selector: 'qz-app-notification',
  template: `
    @if (message.image_url && hasPicture()) {
      <img [src]="message.image_url" alt="" (error)="hasPicture.set(false)" />
    }
    <div class="words">
      <h2>{{ message.title }}</h2>
      <p>{{ message.body }}</p>
      @if (message.disclaimer) {
        <small>* {{ message.disclaimer }}</small>
      }
    </div>
    <div class="buttons">
      @for (button of message.buttons; track $index) {
        <button type="button" [class.main]="button.isMain" (click)="dialog.close($index)">{{ button.title }}</button>
      }
    </div>
  `,
  styles: `
    :host {
      display: block;
      overflow: hidden;
      border-radius: var(--qz-radius-2, 12px);
      background: var(--qz-surface);
      color: var(--qz-ink);
      font: var(--qz-weight) var(--qz-text-2) / var(--qz-line) var(--qz-font);
    }
    img {
      display: block;
      width: 100%;
      max-height: 40vh;
      object-fit: cover;
    }
    .words {
      padding: var(--qz-space-4) var(--qz-space-4) 0;
      overflow-wrap: anywhere;
    }
    h2 {
      margin: 0 0 var(--qz-space-2);
      font-size: var(--qz-text-4);
    }
    p {
      margin: 0 0 var(--qz-space-2);
    }
    .buttons {
      display: flex;
      flex-wrap: wrap;
      gap: var(--qz-space-2);
      justify-content: flex-end;
      padding: var(--qz-space-4);
    }
    button {
      min-height: 44px;
      padding: 0 var(--qz-space-4);
      border: 1px solid var(--qz-line-color);
      border-radius: var(--qz-radius-1, 8px);
      background: none;
      color: inherit;
      font: inherit;
    }
    .main {
      border-color: transparent;
      background: var(--qz-main-alt, #444);
      color: var(--qz-header, #fff);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NotificationComponent {
  /**
   * The type is only asserted here and not checked at run time, so it has to agree with the data
   * that NotificationPopup passes on opening.
   */
  protected readonly message = inject<ShownNotification>(DIALOG_DATA);
  /**
   * The number is the result of the dialog: with 'No' and 'Yes' as buttons, pressing 'Yes' closes
   * it with 1.
   */
  protected readonly dialog = inject<DialogRef<number>>(DialogRef);
  /**
   * Turns false when the image fails to load, which removes the broken picture and leaves words
   * and buttons in place. Nothing sets it back, as the dialog shows a single message.
   */
  protected readonly hasPicture = signal(true);
}
