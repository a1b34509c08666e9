/*
 * Describes the list of invoices as plain data: the filters it offers, its columns and the fields
 * its search covers. Nothing is evaluated here; the keys are names and conditions for the code
 * that builds the query, so changing one changes what is asked for and not just a label.
 */
import { UNPAID_STATES } from '../../lines';
import type { ListColumn } from '../lists/list-definition';
import type { ListFilter } from '../lists/search/list-filter';

/**
 * Option keys are not unique: 'Past' and 'Overdue' share 'today' and 'lt' and differ only by the
 * unpaid states added to the latter. 'Future' means later than yesterday, so an invoice due today
 * belongs there and not under 'Past'.
 */
export const INVOICE_FILTERS: readonly ListFilter[] = [
  {
    label: 'Status',
    key: 'invoice_status_eq',
    singleValue: true,
    options: [
      { label: 'Open', key: 'open' },
      { label: 'Paid', key: 'paid' },
      { label: 'Scheduled', key: 'scheduled' },
    ],
  },
  {
    label: 'Type',
    key: 'invoice_type_eq',
    singleValue: true,
    options: [
      { label: 'Regular', key: 'regular_invoice' },
      { label: 'Credit', key: 'credit' },
      { label: 'On Account', key: 'on_account' },
    ],
  },
  {
    label: 'Invoice Date',
    key: 'billing_period_from_date_gt',
    singleValue: true,
    options: [
      { label: 'This Week', key: 'last monday' },
      { label: 'This Month', key: 'today month' },
      { label: 'Custom Range', key: 'custom', type: 'dateSelector', field: 'billing_period_from_date' },
    ],
  },
  {
    label: 'Due Date',
    key: 'invoice_due_date',
    singleValue: true,
    options: [
      { label: 'Past', key: 'today', ransackSelector: 'lt' },
      { label: 'Future', key: 'yesterday', ransackSelector: 'gt' },
      {
        label: 'Overdue',
        key: 'today',
        ransackSelector: 'lt',
        additionalRansack: { invoice_state_in: UNPAID_STATES },
      },
    ],
  },
];

export const INVOICE_COLUMNS: readonly ListColumn[] = [
  { name: 'Type', key: 'data_import_metadata.friendly_invoice_name' },
  { name: 'Invoice Date', key: 'billing_period.from_date' },
  { name: 'Due Date', key: 'invoice_due_date' },
  { name: 'Payment Terms', key: 'external_invoice_terms' },
  { name: 'Status', key: 'friendly_invoice_state' },
  { name: 'Gross Total', key: 'open_amount' },
];

/**
 * The constant assertion keeps the keys as literal types, so code can name exactly these fields.
 */
export const INVOICE_SEARCH = {
  text_search_array_cont: 'Invoice #',
  external_customer_id_cont: 'Customer #',
  external_order_id_cont: 'Order #',
} as const;
