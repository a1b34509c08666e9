import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import type { IconDefinition } from '@fortawesome/fontawesome-common-types';
import { IconComponent } from '../../core/display/icon.component';
import { SafeHtmlDirective } from '../html/safe-html.directive';

export interface ConfirmationPopupData {
  readonly title?: string;
  readonly icon?: IconDefinition;
  readonly titleClass?: string;
  /** Plain text under the heading. */
  readonly body?: string;
  readonly bodyClass?: string;
  /** Markup under the heading: fixed text of the program, never of the server or a user. */
  readonly rawBody?: string;
  readonly confirmText?: string;
  readonly declineText?: string;
  readonly sizeClass?: string;
  /** Stack the buttons on narrow screens. */
  readonly mobileColumnView?: boolean;
  readonly shouldCenterActions?: boolean;
}

/** Asks before something is done that the customer may not want. */
@Component({
  selector: 'qz-confirmation-popup',
  imports: [IconComponent, SafeHtmlDirective],
  templateUrl: './confirmation-popup.component.html',
  styleUrl: './confirmation-popup.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ConfirmationPopupComponent {
  protected readonly data = inject<ConfirmationPopupData | null>(DIALOG_DATA) ?? {};
  private readonly dialog = inject<DialogRef<boolean | string>>(DialogRef);

  onConfirmClick(): void {
    this.dialog.close(true);
  }

  onDeclineClick(): void {
    this.dialog.close('decline');
  }
}
