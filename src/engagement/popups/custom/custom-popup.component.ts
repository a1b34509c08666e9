import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, ViewEncapsulation, computed, inject, input } from '@angular/core';
import { faXmark } from '@fortawesome/free-solid-svg-icons/faXmark';
import { ElementRendererService } from '../../../content';
import { IconComponent } from '../../../core/display/icon.component';
import type { PopupRecord } from '../../../core/rest/answers';
import { SafeHtmlDirective } from '../../../kit/html/safe-html.directive';
import { Logger } from '../../../shared/logger';

/** A popup that the store has written, with its links, buttons and elements. */
@Component({
  selector: 'qz-custom-popup',
  imports: [IconComponent, SafeHtmlDirective],
  template: `
    <button type="button" class="qz-popup-close" aria-label="Close Popup" (click)="close(false)">
      <qz-icon [icon]="cross" />
    </button>
    <div
      #content
      class="qz-custom-popup-content"
      htmlStrength="content"
      [safeHtml]="markup()"
      (drawn)="bringToLife(content)"
    ></div>
    <button type="button" class="qz-button-solid qz-primary-alt-background qz-custom-popup-ok" (click)="close(true)">
      Ok
    </button>
  `,
  styleUrls: ['../popup.css', './custom-popup.component.css'],
  // What the store has written is out of reach for a component's own rules.
  encapsulation: ViewEncapsulation.None,
  host: { '(click)': 'followed($event)' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CustomPopupComponent {
  /** Shown in place of the one that the dialog was opened for. */
  readonly previewPopup = input<PopupRecord>();

  private readonly data = inject<{ readonly popup: PopupRecord } | null>(DIALOG_DATA, { optional: true });
  private readonly dialog = inject<DialogRef<boolean>>(DialogRef, { optional: true });
  private readonly renderer = inject(ElementRendererService);

  protected readonly cross = faXmark;
  protected readonly markup = computed(
    () => this.previewPopup()?.rendered_html_template || this.data?.popup.rendered_html_template,
  );

  protected close(isFine: boolean): void {
    this.dialog?.close(isFine);
  }

  protected bringToLife(content: HTMLElement): void {
    if (this.dialog && !content.hasChildNodes()) {
      Logger.warn('Failed sanitizing popup');
      this.close(false);
      return;
    }
    this.renderer.listen(content);
    this.renderer.setProperties(content);
  }

  /** An action of the store's markup leads on, and the popup would lie over what it opens. */
  protected followed({ target }: Event): void {
    if ((target as Element).closest(`[${this.renderer.QZ_ACTION_ATTRIBUTE}]`)) this.close(true);
  }
}
