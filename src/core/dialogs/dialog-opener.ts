import type { DialogRef } from '@angular/cdk/dialog';
import { EnvironmentInjector, Injectable, TemplateRef, Type, inject } from '@angular/core';
import { SHOWN_HERE } from '../../shared/leave-page';

export interface DialogOptions {
  /** Reaches the dialog's component through the kit's `DIALOG_DATA`. */
  readonly data?: unknown;
  /** True: neither the backdrop nor the Escape key closes it. */
  readonly disableClose?: boolean;
  /** The phone's back button closes it all the same, as its own cross does. */
  readonly closesOnBack?: boolean;
  readonly panelClass?: string | string[];
  /** "cdk-overlay-transparent-backdrop" leaves the page behind it as bright as it is. */
  readonly backdropClass?: string;
  readonly width?: string;
  readonly maxWidth?: string;
  readonly height?: string;
  readonly ariaLabel?: string;
  readonly ariaLabelledBy?: string;
  readonly autoFocus?: string;
  /** The page behind it can still be scrolled. */
  readonly isPageFree?: boolean;
}

/** What a dialog shows: a component, or a piece of the opener's own template, which works on the opener's members. */
export type DialogContent = Type<unknown> | TemplateRef<unknown>;

/**
 * Opens dialogs. The dialog kit and the dialog's own component arrive when first asked for, so that a page without
 * dialogs does not pay for them. A dialog's component takes `DialogRef` and `DIALOG_DATA` from `@angular/cdk/dialog`.
 */
@Injectable({ providedIn: 'root' })
export class DialogOpener {
  private readonly injector = inject(EnvironmentInjector);
  private kit?: Promise<typeof import('./dialog-kit') & { dialog: import('@angular/cdk/dialog').Dialog }>;
  /** The dialog on top comes last. */
  private readonly opened: { readonly dialog: DialogRef; readonly closesOnBack?: boolean }[] = [];

  constructor() {
    window.addEventListener(SHOWN_HERE, () => this.closeAll());
  }

  /** The open dialog, for callers that close it themselves. */
  async show<R>(
    load: () => DialogContent | Promise<DialogContent>,
    options: DialogOptions = {},
  ): Promise<DialogRef<R>> {
    const [component, kit] = await Promise.all([load(), this.loadKit()]);
    const reference = kit.openWith<R>(kit.dialog, component, options);
    const opened = { dialog: reference as DialogRef, closesOnBack: options.closesOnBack };
    this.opened.push(opened);
    reference.closed.subscribe(() => this.opened.splice(this.opened.indexOf(opened), 1));
    return reference;
  }

  get isAnyOpen(): boolean {
    return this.opened.length > 0;
  }

  /** The phone's back button belongs to the dialog on top. Says whether there is one, also when it has to stay open. */
  closeTop(): boolean {
    const top = this.opened.at(-1);
    if (top?.closesOnBack || top?.dialog.disableClose === false) top.dialog.close();
    return top !== undefined;
  }

  closeAll(): void {
    for (const { dialog } of [...this.opened]) dialog.close();
  }

  /** Opens a dialog and gives what it was closed with, or nothing when it was dismissed. */
  async open<R>(
    load: () => DialogContent | Promise<DialogContent>,
    options: DialogOptions = {},
  ): Promise<R | undefined> {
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
