import { ChangeDetectionStrategy, Component, DestroyRef, effect, inject, input, output } from '@angular/core';
import { DialogOpener } from '../../core/dialogs/dialog-opener';
import { recordFrom } from '../../kit/state/record-input';
import { type CommonModalData, openCommonModal } from './open-common-modal';

/** Opens a message of the page as soon as it is placed, and tells the answer. */
@Component({
  selector: 'qz-common-modal-wrapper',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CommonModalWrapperComponent {
  static readonly needs = ['data'] as const;

  /** The texts: `title`, `message`, `closeButtonText` and, for a question, `continueButtonText`. */
  readonly data = input<CommonModalData | string | null>();
  /** True: the customer wants to go on. False: he has closed the message. Nothing: he has dismissed it. */
  readonly modalClosed = output<boolean | undefined>();

  constructor() {
    const dialogs = inject(DialogOpener);
    const leaving = inject(DestroyRef);
    const texts = recordFrom<CommonModalData>(this.data);
    const opening = effect(() => {
      const data = texts();
      if (!data) return;
      opening.destroy();
      void openCommonModal(dialogs, data).then((answer) => {
        if (!leaving.destroyed) this.modalClosed.emit(answer);
      });
    });
  }
}
