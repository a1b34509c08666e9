import { FocusTrapFactory, InteractivityChecker } from '@angular/cdk/a11y';
import { CdkDialogContainer, Dialog, DialogRef } from '@angular/cdk/dialog';
import { OVERLAY_DEFAULT_CONFIG, OverlayContainer, createNoopScrollStrategy } from '@angular/cdk/overlay';
import { EnvironmentInjector, Injectable, createEnvironmentInjector } from '@angular/core';
import { isFocusFree, rememberPlace } from '../../shared/focus-place';
import { createStage, lower, needsTopLayer, raise } from '../../shared/top-layer';
import { DialogContent, DialogOptions } from './dialog-opener';

export { Dialog, DialogRef };

const stage = createStage();

/** Where dialogs stand: at the end of the page, or above a dialog of the page's own. */
@Injectable()
class DialogPlace extends OverlayContainer {
  override getContainerElement(): HTMLElement {
    const place = super.getContainerElement();
    // What is open already keeps its place, and pages that write their markup anew throw it away.
    if (place.isConnected && place.childElementCount) return place;
    if (needsTopLayer()) {
      document.body.append(stage);
      stage.append(place);
      raise(place);
    } else if (place.parentElement !== document.body) document.body.append(place);
    return place;
  }
}

/**
 * The kit takes only text fields for controls that an iPhone can focus. Each dialog would begin at its first field, such as
 * that for a promo code below the cart, with the keyboard over everything else.
 */
@Injectable()
class FocusableControls extends InteractivityChecker {
  override isTabbable(element: HTMLElement): boolean {
    return element.tabIndex >= 0;
  }
}

function takeDown(): void {
  if (stage.firstElementChild) lower(stage.firstElementChild);
  stage.remove();
}

/**
 * Dialogs stay out of the browser's top layer, where they would cover address suggestions and toasts. The kit reads
 * that choice from the injector that made it, hence one of its own.
 */
export function createDialogKit(parent: EnvironmentInjector): Dialog {
  const providers = [
    Dialog,
    FocusTrapFactory,
    { provide: InteractivityChecker, useClass: FocusableControls },
    { provide: OverlayContainer, useClass: DialogPlace },
    { provide: OVERLAY_DEFAULT_CONFIG, useValue: { usePopover: false } },
  ];
  return createEnvironmentInjector(providers, parent, 'dialogs').get(Dialog);
}

export function openWith<R>(kit: Dialog, content: DialogContent, options: DialogOptions): DialogRef<R> {
  const { panelClass = [], isPageFree, ...rest } = options;
  const goBack = rememberPlace(document.activeElement);
  const dialog = kit.open<R>(content, {
    ...rest,
    ...(isPageFree && { scrollStrategy: createNoopScrollStrategy() }),
    panelClass: ['qz-dialog', ...[panelClass].flat()],
    ariaModal: true,
    // Its words are English, whatever the page's.
    direction: 'ltr',
    // The kit would scroll to where the focus goes back, which stands on the page as it was.
    restoreFocus: false,
  });
  dialog.overlayRef.overlayElement.toggleAttribute('qz-element', true);
  dialog.closed.subscribe(() => {
    if (!stage.querySelector('.cdk-overlay-pane')) takeDown();
    if (isFocusFree()) goBack();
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
