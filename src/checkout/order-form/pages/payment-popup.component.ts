import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, effect, inject } from '@angular/core';
import type { IconDefinition } from '@fortawesome/fontawesome-common-types';
import { IconComponent } from '../../../core/display/icon.component';
import { ModalPageComponent } from '../../../kit/dialogs/modal-page.component';
import { SafeHtmlDirective } from '../../../kit/html/safe-html.directive';

/** One way out. */
export interface PopupOption {
  /** A line each. */
  readonly text: readonly string[];
  readonly icon: IconDefinition;
  readonly action: () => unknown;
}

export interface PaymentWarning {
  readonly title: string;
  readonly subtitle: string;
  /** A paragraph each; those of the server may hold markup. */
  readonly warningMsg: readonly string[];
  readonly options: readonly PopupOption[];
  /** The name under which statistics know it. */
  readonly type: string;
  /** Runs when the customer chooses none of them. */
  readonly onClose?: () => unknown;
}

export interface PopupData extends PaymentWarning {
  /** Whether it still says something of the order as it is. */
  readonly isDue: () => boolean;
}

/** Says why the order can't go on as it is, with the ways out. It closes with the chosen one. */
@Component({
  selector: 'qz-payment-popup',
  imports: [IconComponent, ModalPageComponent, SafeHtmlDirective],
  template: `<qz-modal-page [heading]="warning.title" closeLabel="close-minimum-warning">
    @for (line of warning.warningMsg; track $index) {
      <p [safeHtml]="line"></p>
    }
    <p>{{ warning.subtitle }}</p>
    @for (option of warning.options; track $index) {
      @if (!$first) {
        <span class="qz-or">Or</span>
      }
      <button
        type="button"
        class="qz-button-outline qz-way"
        [attr.data-hook]="'checkout-payment-action-' + option.text.join(' ')"
        (click)="dialog.close(option)"
      >
        <qz-icon [icon]="option.icon" />
        <span>
          @for (line of option.text; track $index) {
            <span class="qz-line">{{ line }} </span>
          }
        </span>
      </button>
    }
  </qz-modal-page>`,
  styleUrl: './pages.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PaymentPopupComponent {
  protected readonly warning = inject<PopupData>(DIALOG_DATA);
  protected readonly dialog = inject<DialogRef<PopupOption>>(DialogRef);

  constructor() {
    effect(() => {
      if (!this.warning.isDue()) this.dialog.close();
    });
  }
}
