/*
 * Draws one invoice as a heading, a list of facts, a table of line items and the sums below.
 * Everything comes from the invoice input: the template reads it directly, while the facts pass
 * through a computed list that drops the ones without text. No request is made here, and each
 * invoice ends with a page break. The open amount is shown just where it differs from the total.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { BeautifyKeyPipe } from '../../kit/display/beautify-key.pipe';
import { MoneyPipe } from '../../kit/display/money.pipe';
import { PriceDescriptorsComponent } from '../../kit/price-lines/price-descriptors.component';
import { type Invoice, billingDay } from '../../lines';

/** One invoice on paper. It only draws its record, so that it is ready as soon as it is drawn. */
@Component({
  selector: 'qz-printed-invoice',
  imports: [MoneyPipe, PriceDescriptorsComponent],
  template: `
    @let invoice = this.invoice();
    <h1>{{ invoice.invoiceType }} #{{ invoice.displayableId }}</h1>
    <dl class="facts">
      @for (fact of facts(); track fact.name) {
        <div>
          <dt>{{ fact.name }}</dt>
          <dd>{{ fact.text }}</dd>
        </div>
      }
    </dl>
    <table>
      <thead>
        <tr>
          <th>Item</th>
          <th class="number">Quantity</th>
          <th class="number">Amount</th>
        </tr>
      </thead>
      <tbody>
        @for (line of invoice.lineItems; track $index) {
          <tr>
            <td>{{ line.description }}</td>
            <td class="number">{{ line.numberOfUnits }}</td>
            <td class="number">{{ line.subtotalAmount | money }}</td>
          </tr>
        }
      </tbody>
    </table>
    <div class="sums">
      <qz-price-descriptors [priceDescriptors]="invoice.nonZerosPriceDescriptors" />
      @if (invoice.isTotalAmountDifferentThanOpenAmount) {
        <p><b>Open</b> {{ invoice.openAmount | money }}</p>
      }
    </div>
  `,
  styles: `
    :host {
      display: block;
      break-after: page;
      color: #000;
      font: 14px / 1.5 var(--qz-font);
    }
    h1 {
      margin: 0 0 var(--qz-space-4);
      font-size: 24px;
    }
    .facts {
      display: flex;
      flex-wrap: wrap;
      gap: var(--qz-space-2) var(--qz-space-6);
      margin: 0 0 var(--qz-space-5);
    }
    dt {
      color: #555;
      font-size: 12px;
    }
    dd {
      margin: 0;
    }
    table {
      width: 100%;
      border-collapse: collapse;
    }
    th,
    td {
      padding: 6px 0;
      border-bottom: 1px solid #ccc;
      text-align: start;
    }
    .number {
      text-align: end;
    }
    .sums {
      width: 280px;
      margin: var(--qz-space-4) 0 0 auto;
    }
    .sums p {
      display: flex;
      justify-content: space-between;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PrintedInvoiceComponent {
  /**
   * A required input can't be read before it is bound. The computed below is lazy and first runs
   * when the template asks for it, by which time the invoice is there.
   */
  readonly invoice = input.required<Invoice>();

  /**
   * The pipe is created by hand and used as a plain object, since its transform is needed in code
   * and not in the template.
   */
  private readonly states = new BeautifyKeyPipe();
  /**
   * Names must stay distinct, because the template tracks the facts by name. The order here is the
   * order on paper.
   */
  protected readonly facts = computed(() => {
    const invoice = this.invoice();
    return [
      { name: 'Status', text: this.states.transform(invoice.state) },
      { name: 'Invoice date', text: billingDay(invoice.billingFromDateOrCreatedAt) },
      { name: 'Due date', text: billingDay(invoice.invoice_due_date) },
      { name: 'Payment terms', text: invoice.externalInvoiceTerms },
      { name: 'Related invoices', text: invoice.relatedExternalInvoiceIds.join(', ') },
    ].filter(({ text }) => text);
  });
}
