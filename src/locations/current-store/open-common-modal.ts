import type { DialogOpener } from '../../core/dialogs/dialog-opener';

export interface CommonModalData {
  readonly title?: string;
  readonly message: string;
  readonly closeButtonText: string;
  /** Without it, the message can only be closed. */
  readonly continueButtonText?: string;
}

/** Gives true when the shopper wants to go on, false when he does not, and nothing when he leaves it open. */
export const openCommonModal = (dialogs: DialogOpener, data: CommonModalData): Promise<boolean | undefined> =>
  dialogs.open(() => import('./common-modal.component').then((module) => module.CommonModalComponent), {
    data,
    width: 'min(450px, calc(100vw - 32px))',
    panelClass: 'address-selector-dialog-container',
    ariaLabel: data.title || data.message,
  });
