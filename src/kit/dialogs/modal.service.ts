import type { DialogRef } from '@angular/cdk/dialog';
import { Injectable, inject } from '@angular/core';
import { AnalyticsManager } from '../../core/analytics/analytics-manager';
import { type DialogContent, DialogOpener, type DialogOptions } from '../../core/dialogs/dialog-opener';
import { ToastService } from '../../core/toasts/toast.service';
import { errorText } from '../../shared/error-text';
import { Logger } from '../../shared/logger';

/** A dialog's component or a piece of the opener's template, or what loads it. */
export type ModalContent = () => DialogContent | Promise<DialogContent>;

interface HeldModal {
  isShowing: boolean;
  reference?: DialogRef;
}

/** As large as a phone's screen, from below. */
export const MODAL_PAGE = 'qz-modal-page';

/**
 * Opens one page at a time above the screen. What is asked for while one shows, or is on its way, is dropped.
 *
 * A dismissed page is gone with all that was typed into it: what has to outlive it belongs to its opener.
 */
@Injectable({ providedIn: 'root' })
export class ModalService {
  private readonly analytics = inject(AnalyticsManager);
  private readonly dialogs = inject(DialogOpener);
  private readonly toasts = inject(ToastService);
  private held?: HeldModal;

  /** @param data reaches the page's component through the kit's `DIALOG_DATA`, and a template as its context */
  showModal(content: ModalContent, data: unknown, viewId: string): void {
    void this.show(content, viewId, { data });
  }

  /** Neither the backdrop nor the back button closes it, only `hide`. */
  showNonDissmisableModal(content: ModalContent, data: unknown, viewId: string): void {
    void this.show(content, viewId, { data, disableClose: true });
  }

  hide(): void {
    const held = this.held;
    this.held = undefined;
    held?.reference?.close();
  }

  /** Also true for a page that was dismissed, until `hide` or the next page. */
  isVisible(): boolean {
    return this.held !== undefined;
  }

  private async show(content: ModalContent, viewId: string, options: DialogOptions): Promise<void> {
    this.analytics.trackView({ title: viewId, path: viewId });
    if (this.held?.isShowing) return Logger.error('Only one modal can be opened!');
    const own: HeldModal = { isShowing: true };
    this.held = own;
    try {
      own.reference = await this.dialogs.show(content, { ...options, panelClass: MODAL_PAGE });
      own.reference.closed.subscribe(() => (own.isShowing = false));
      if (this.held !== own) own.reference.close();
    } catch (failure) {
      if (this.held === own) this.held = undefined;
      this.toasts.error(errorText(failure));
    }
  }
}
