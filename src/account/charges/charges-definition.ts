/*
 * Holds the fixed tables from which the list of payments builds its filters, columns and search
 * choices. The keys are names that go to the server's query, the labels are what the customer
 * reads.
 */
import { StringUtil } from '../../kit/utilities/string-util';
import type { ListColumn } from '../lists/list-definition';
import type { ListFilter } from '../lists/search/list-filter';

/**
 * Each state serves twice: as the key of a filter option and, through titlize, as its label.
 */
const STATES = ['pending', 'charging', 'succeeded', 'failed', 'scheduled', 'canceled'];

export const CHARGE_FILTERS: readonly ListFilter[] = [
  {
    label: 'Status',
    key: 'charge_state_in',
    options: STATES.map((key) => ({ label: StringUtil.titlize(key), key })),
  },
  {
    label: 'Payment date',
    key: 'payment_date_gt',
    singleValue: true,
    options: [
      { label: 'This Week', key: 'last monday' },
      { label: 'This Month', key: 'today month' },
      // By the day on which a payment was made, also when it is yet to be charged.
      { label: 'Custom Range', key: 'custom', type: 'dateSelector' },
    ],
  },
];

/**
 * Descriptor is the one column without a key, so it names no field to sort by.
 */
export const CHARGE_COLUMNS: readonly ListColumn[] = [
  { name: 'Id', key: 'id' },
  { name: 'Transaction ID', key: 'transaction_id' },
  { name: 'Payment date', key: 'payment_date' },
  { name: 'Descriptor' },
  { name: 'Status', key: 'charge_state' },
  { name: 'Total', key: 'total_amount' },
];

/**
 * The first key is also the one ChargesComponent passes when it creates its search.
 */
export const CHARGE_SEARCH = {
  text_search_array_cont: 'Payment #',
  transaction_id_cont: 'Transaction #',
  charge_metadata_invoice_identifiers_cont: 'Invoice #',
} as const;
