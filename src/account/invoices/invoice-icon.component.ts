/*
 * Draws a link to an invoice's PDF that opens in a new tab, or nothing when the invoice has none.
 * One computed address decides both: the template tests it and then uses it as the link's target.
 * The link carries qzStopPropagation, so it can stand inside something that takes clicks itself.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { faFilePdf } from '@fortawesome/free-solid-svg-icons/faFilePdf';
import { IconComponent } from '../../core/display/icon.component';
import { StopPropagationDirective } from '../../kit/display/stop-propagation.directive';
import { TooltipDirective } from '../../kit/display/tooltip.directive';
import { InvoicePdfUtil } from '../../kit/utilities/invoice-pdf-util';
import type { Invoice } from '../../lines';

/** Opens the invoice's PDF, where there is one. */
@Component({
  selector: 'qz-invoice-icon',
  imports: [IconComponent, StopPropagationDirective, TooltipDirective],
  template: `
    @if (address(); as address) {
      <a
        qzStopPropagation
        class="qz-badge qz-primary-alt-color invoice-pdf"
        target="_blank"
        rel="noopener"
        aria-label="Download Invoice PDF"
        qzTooltip="Download PDF"
        data-hook="invoice-icon"
        [href]="address"
      >
        <qz-icon [icon]="pdf" />
      </a>
    }
  `,
  styles: `
    a {
      display: inline-grid;
      place-items: center;
      min-width: var(--qz-target);
      min-height: var(--qz-target);
      color: var(--qz-alt-words, var(--qz-main-alt));
      font-size: var(--qz-text-3);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InvoiceIconComponent {
  readonly invoice = input.required<Invoice>();

  protected readonly pdf = faFilePdf;
  /**
   * hasPdf is asked first, and without a PDF the address is undefined, which keeps the template
   * from drawing a link that leads nowhere.
   */
  protected readonly address = computed(() =>
    InvoicePdfUtil.hasPdf(this.invoice()) ? InvoicePdfUtil.pdfUrl(this.invoice()) : undefined,
  );
}
