import { CdkDialogContainer, Dialog, DialogRef } from '@angular/cdk/dialog';
import { OVERLAY_DEFAULT_CONFIG, createNoopScrollStrategy } from '@angular/cdk/overlay';
import { EnvironmentInjector, createEnvironmentInjector } from '@angular/core';
import { DialogContent, DialogOptions } from './dialog-opener';

export { Dialog, DialogRef };

/**
 * Dialogs stay out of the browser's top layer, where they would cover address suggestions and toasts. The kit reads
 * that choice from the injector that made it, hence one of its own.
 */
export function createDialogKit(parent: EnvironmentInjector): Dialog {
  const providers = [Dialog, { provide: OVERLAY_DEFAULT_CONFIG, useValue: { usePopover: false } }];
  return createEnvironmentInjector(providers, parent, 'dialogs').get(Dialog);
}

export function openWith<R>(kit: Dialog, content: DialogContent, options: DialogOptions): DialogRef<R> {
  const { panelClass = [], isPageFree, ...rest } = options;
  const dialog = kit.open<R>(content, {
    ...rest,
    ...(isPageFree && { scrollStrategy: createNoopScrollStrategy() }),
    panelClass: ['qz-dialog', ...[panelClass].flat()],
    ariaModal: true,
    restoreFocus: true,
  });
  if (!options.ariaLabel && !options.ariaLabelledBy) nameByHeading(dialog);
  return dialog;
}

let headings = 0;

/** A dialog without a spoken name takes that of its first heading. */
function nameByHeading<R>(dialog: DialogRef<R>): void {
  const heading = dialog.overlayRef.overlayElement.querySelector('h1, h2, h3');
  if (!heading) return;
  heading.id ||= `qz-dialog-heading-${++headings}`;
  (dialog.containerInstance as CdkDialogContainer)._addAriaLabelledBy(heading.id);
}
