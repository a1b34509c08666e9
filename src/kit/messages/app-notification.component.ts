/*
 * Shows a message inside a CDK dialog and passes the user's answer back through it. The message
 * comes in as the dialog's data, and two signals hold whether there is a picture and whether it
 * has taken over from the words. Pressing a button runs its onTap, and the result closes the
 * dialog.
 */
import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { faBell } from '@fortawesome/free-regular-svg-icons/faBell';
import { faDownLeftAndUpRightToCenter } from '@fortawesome/free-solid-svg-icons/faDownLeftAndUpRightToCenter';
import { faUpRightAndDownLeftFromCenter } from '@fortawesome/free-solid-svg-icons/faUpRightAndDownLeftFromCenter';
import { IconComponent } from '../../core/display/icon.component';
import type { PopupButton, ShownPopup } from './popup.service';

/** A message with its picture, which is closed with what the pressed button answers. */
@Component({
  selector: 'qz-app-notification',
  imports: [IconComponent],
  templateUrl: './app-notification.component.html',
  styleUrl: './app-notification.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AppNotificationComponent {
  protected readonly message = inject<ShownPopup>(DIALOG_DATA);
  private readonly dialog = inject<DialogRef<unknown>>(DialogRef);

  protected readonly icons = {
    bell: faBell,
    open: faUpRightAndDownLeftFromCenter,
    close: faDownLeftAndUpRightToCenter,
  };
  /**
   * Read once from the message, so this field has to stand below it.
   */
  protected readonly hasPicture = signal(Boolean(this.message.image_url));
  /** The picture takes the place of the words. */
  protected readonly isWhole = signal(false);

  protected press({ onTap }: PopupButton): void {
    // A button without onTap closes with undefined.
    this.dialog.close(onTap?.());
  }
}
