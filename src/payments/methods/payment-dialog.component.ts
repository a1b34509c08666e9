import { DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { faXmark } from '@fortawesome/free-solid-svg-icons/faXmark';
import { IconComponent } from '../../core/display/icon.component';

/** What all dialogs for means of payment have around them: a title, and a cross that closes with nothing. */
@Component({
  selector: 'qz-payment-dialog',
  imports: [IconComponent],
  template: `
    <header>
      <h2 tabindex="-1" cdkFocusInitial>{{ heading() }}</h2>
      <button type="button" aria-label="Close" (click)="dialog.close()"><qz-icon [icon]="cross" /></button>
    </header>
    <ng-content />
  `,
  styleUrl: '../../kit/dialogs/dialog-head.css',
  styles: `
    :host {
      display: grid;
      gap: var(--qz-space-4);
      padding: var(--qz-space-4) var(--qz-space-5) var(--qz-space-5);
    }
    @media (max-width: 480px) {
      :host {
        padding: var(--qz-space-3) var(--qz-space-4) var(--qz-space-4);
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PaymentDialogComponent {
  readonly heading = input.required<string>();

  protected readonly dialog = inject<DialogRef<void>>(DialogRef);
  protected readonly cross = faXmark;
}
