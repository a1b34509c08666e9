import type { DialogRef } from '@angular/cdk/dialog';
import { EnvironmentInjector, Injectable, Type, inject } from '@angular/core';

export interface DialogOptions {
  /** Reaches the dialog's component through the kit's `DIALOG_DATA`. */
  readonly data?: unknown;
  /** True: neither the backdrop nor the Escape key closes it. */
  readonly disableClose?: boolean;
  readonly panelClass?: string | string[];
  readonly width?: string;
  readonly maxWidth?: string;
  readonly height?: string;
  readonly ariaLabel?: string;
  readonly ariaLabelledBy?: string;
  readonly autoFocus?: string;
}

/**
 * Opens dialogs. The dialog kit and the dialog's own component arrive when first asked for, so that a page without
 * dialogs does not pay for them. A dialog's component takes `DialogRef` and `DIALOG_DATA` from `@angular/cdk/dialog`.
 */
@Injectable({ providedIn: 'root' })
export class DialogOpener {
  private readonly injector = inject(EnvironmentInjector);
  private kit?: Promise<typeof import('./dialog-kit') & { dialog: import('@angular/cdk/dialog').Dialog }>;

  /** The open dialog, for callers that close it themselves. */
  async show<R>(load: () => Promise<Type<unknown>>, options: DialogOptions = {}): Promise<DialogRef<R>> {
    const [component, kit] = await Promise.all([load(), this.loadKit()]);
    return kit.openWith<R>(kit.dialog, component, options);
  }

  /** Opens a dialog and gives what it was closed with, or nothing when it was dismissed. */
  async open<R>(load: () => Promise<Type<unknown>>, options: DialogOptions = {}): Promise<R | undefined> {
    const reference = await this.show<R>(load, options);
    return new Promise((resolve) => reference.closed.subscribe(resolve));
  }

  private loadKit() {
    this.kit ??= import('./dialog-kit').then(
      (kit) => ({ ...kit, dialog: kit.createDialogKit(this.injector) }),
      (failure: unknown) => {
        this.kit = undefined;
        throw failure;
      },
    );
    return this.kit;
  }
}
