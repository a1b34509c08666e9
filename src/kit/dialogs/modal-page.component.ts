/*
 * Frames projected content with a sticky header whose button closes the surrounding dialog without
 * a result. The heading carries the CDK's mark for initial focus; its tabindex of -1 lets code
 * focus it but keeps it out of the Tab order.
 */
import { DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { faXmark } from '@fortawesome/free-solid-svg-icons/faXmark';
import { IconComponent } from '../../core/display/icon.component';

/** What a page above the screen has around it: a title that stays in view, and a cross that closes with nothing. */
@Component({
  selector: 'qz-modal-page',
  imports: [IconComponent],
  template: `
    <header>
      <h2 tabindex="-1" cdkFocusInitial>{{ heading() }}</h2>
      <button type="button" [attr.aria-label]="closeLabel()" (click)="dialog.close()">
        <qz-icon [icon]="cross" />
      </button>
    </header>
    <div class="qz-own-content"><ng-content /></div>
  `,
  styleUrl: './dialog-head.css',
  styles: `
    header {
      position: sticky;
      z-index: 1;
      top: 0;
      padding: var(--qz-space-3) var(--qz-space-4);
      border-bottom: 1px solid var(--qz-line-color);
      background: var(--qz-surface);
    }
    .qz-own-content {
      display: grid;
      gap: var(--qz-space-4);
      padding: var(--qz-space-4);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ModalPageComponent {
  readonly heading = input.required<string>();
  /**
   * Read out in place of the bare cross, which has no text.
   */
  readonly closeLabel = input('Close');

  /**
   * Not optional: outside a dialog, creating this component fails for want of a DialogRef.
   */
  protected readonly dialog = inject<DialogRef>(DialogRef);
  protected readonly cross = faXmark;
}
