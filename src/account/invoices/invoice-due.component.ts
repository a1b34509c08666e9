/*
 * Draws the day an invoice is due and, beside it, a mark when the invoice counts as overdue. Day
 * and tooltip are computed from the one required invoice, so both follow when a parent passes
 * another. The mark goes by isOverdue and the tooltip by dueInDays, two values of the invoice that
 * have to agree. Where billingDay gives nothing for the due date, the template draws neither day
 * nor mark.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, computed, input } from '@angular/core';
import { faTriangleExclamation } from '@fortawesome/free-solid-svg-icons/faTriangleExclamation';
import { IconComponent } from '../../core/display/icon.component';
import { TooltipDirective } from '../../kit/display/tooltip.directive';
import { type Invoice, billingDay } from '../../lines';

/** When an invoice has to be paid, and whether that day has passed. */
@Component({
  selector: 'qz-invoice-due',
  imports: [IconComponent, TooltipDirective],
  template: `
    @if (day(); as day) {
      <!-- In a row it stands in a link, which has the focus itself. -->
      @if (!isMarkOnly()) {
        <span
          class="qz-day"
          qzTooltipSide="left"
          [attr.tabindex]="perserveLayout() ? null : 0"
          [qzTooltip]="distance()"
          >{{ day }}</span
        >
      }
      @if (invoice().isOverdue) {
        <strong><qz-icon [icon]="warning" /> OVERDUE</strong>
      } @else if (perserveLayout()) {
        <span class="qz-no-mark"></span>
      }
    }
  `,
  styles: `
    :host {
      display: inline-grid;
      justify-items: start;
    }
    .qz-day {
      color: var(--qz-ink-soft);
    }
    strong {
      color: var(--qz-bad);
      font-size: var(--qz-text-0);
    }
    strong,
    .qz-no-mark {
      height: calc(1.25 * var(--qz-rem));
    }
    /* A list without columns has no head that would say it. */
    @container qz-list (max-width: 799px) {
      .qz-day::before {
        content: 'Due ';
      }
      .qz-no-mark {
        display: none;
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InvoiceDueComponent {
  readonly invoice = input.required<Invoice>();
  /** Keeps the place of the mark, so that rows are of one height. */
  readonly perserveLayout = input(false, { transform: booleanAttribute });

  /** Where the day is said already. */
  readonly isMarkOnly = input(false, { transform: booleanAttribute });

  protected readonly warning = faTriangleExclamation;
  protected readonly day = computed(() => billingDay(this.invoice().invoice_due_date));
  protected readonly distance = computed(() => {
    const { isPaid, dueInDays: days = 0 } = this.invoice();
    // Must come before the count: a paid invoice with dueInDays of -3 would otherwise read
    // 'Overdue for 3 days'.
    if (isPaid) return '';
    if (days === 0) return 'Due today';
    const count = Math.abs(days);
    // The sign chooses the words and the absolute value the number: -1 gives 'Overdue for 1 day',
    // 2 gives 'Due in 2 days'.
    return `${days > 0 ? 'Due in' : 'Overdue for'} ${count} day${count === 1 ? '' : 's'}`;
  });
}
