import type { IconDefinition } from '@fortawesome/fontawesome-common-types';
import { faArrowRightArrowLeft } from '@fortawesome/free-solid-svg-icons/faArrowRightArrowLeft';
import { faBoxesStacked } from '@fortawesome/free-solid-svg-icons/faBoxesStacked';
import { faBoxOpen } from '@fortawesome/free-solid-svg-icons/faBoxOpen';
import { faBuilding } from '@fortawesome/free-solid-svg-icons/faBuilding';
import { faBuildingColumns } from '@fortawesome/free-solid-svg-icons/faBuildingColumns';
import { faCalendarDays } from '@fortawesome/free-solid-svg-icons/faCalendarDays';
import { faChartLine } from '@fortawesome/free-solid-svg-icons/faChartLine';
import { faClockRotateLeft } from '@fortawesome/free-solid-svg-icons/faClockRotateLeft';
import { faCoins } from '@fortawesome/free-solid-svg-icons/faCoins';
import { faCreditCard } from '@fortawesome/free-solid-svg-icons/faCreditCard';
import { faEnvelope } from '@fortawesome/free-solid-svg-icons/faEnvelope';
import { faFileInvoiceDollar } from '@fortawesome/free-solid-svg-icons/faFileInvoiceDollar';
import { faGear } from '@fortawesome/free-solid-svg-icons/faGear';
import { faHeart } from '@fortawesome/free-solid-svg-icons/faHeart';
import { faList } from '@fortawesome/free-solid-svg-icons/faList';
import { faListCheck } from '@fortawesome/free-solid-svg-icons/faListCheck';
import { faLocationDot } from '@fortawesome/free-solid-svg-icons/faLocationDot';
import { faMoneyBillWave } from '@fortawesome/free-solid-svg-icons/faMoneyBillWave';
import { faMoneyCheckDollar } from '@fortawesome/free-solid-svg-icons/faMoneyCheckDollar';
import { faRepeat } from '@fortawesome/free-solid-svg-icons/faRepeat';
import { faRotate } from '@fortawesome/free-solid-svg-icons/faRotate';
import { faScaleBalanced } from '@fortawesome/free-solid-svg-icons/faScaleBalanced';
import { faUser } from '@fortawesome/free-solid-svg-icons/faUser';
import { faUsers } from '@fortawesome/free-solid-svg-icons/faUsers';

export type ProfileEntityType = 'merchant' | 'distributor' | 'supplier';

/** One entry of the account page: a section, or a part of one. */
export interface ProfileOption {
  /** Also its value in the page's address. */
  readonly key: string;
  readonly icon: IconDefinition;
  /** The kinds of entity whose customers see it. */
  readonly visibility: readonly ProfileEntityType[];
  /** Shown in place of the title made from the key. */
  readonly label?: string;
  readonly originalSubOptions?: readonly ProfileOption[];
  /** Those sub-options that the present entity's customers see. */
  readonly subOptions?: readonly ProfileOption[];
  /** True: reached by address, link and code, never listed. */
  readonly isHiddenFromMenu?: boolean;
  /** Keys of the page's address that go with it. */
  readonly initialParams?: Readonly<Record<string, string>>;
  readonly shouldDisplay?: () => boolean;
}

export interface ProfileItem {
  readonly id?: string | number;
}

export interface SelectionOptions {
  readonly shouldUpdateHistory?: boolean;
  readonly parentOptionKey?: string;
}

export type ProfileListener = (selected: ProfileOption | string | undefined) => void;

export interface NamedList {
  readonly list_name: string;
}

const M = 'merchant';
const D = 'distributor';
const S = 'supplier';

const invoiceItem = { key: 'invoice_item', icon: faFileInvoiceDollar, isHiddenFromMenu: true };
const paymentItem = { key: 'payment_item', icon: faMoneyCheckDollar, isHiddenFromMenu: true };

/** All entries in the order of the menu. */
export function profileOptions(storeCreditLabel: string, paysInvoicesByItself: () => boolean): ProfileOption[] {
  return [
    { key: 'account_details', icon: faBuilding, visibility: [D] },
    { key: 'my_details', icon: faUser, visibility: [M, D, S] },
    { key: 'order_history', icon: faClockRotateLeft, visibility: [M, D, S] },
    {
      key: 'item_status',
      icon: faBoxesStacked,
      visibility: [D],
      originalSubOptions: [
        { key: 'backordered_items', icon: faRotate, visibility: [D] },
        { key: 'stored_items', icon: faBoxOpen, visibility: [D] },
      ],
    },
    { key: 'payment_methods', icon: faCreditCard, visibility: [S] },
    { key: 'users', icon: faUsers, visibility: [D] },
    { key: 'addresses', icon: faLocationDot, visibility: [M, S] },
    { key: 'store_credit', icon: faCoins, label: storeCreditLabel, visibility: [M] },
    { key: 'my_lists', icon: faListCheck, visibility: [M, D] },
    { key: 'my_events', icon: faCalendarDays, visibility: [M] },
    { key: 'my_subscriptions', icon: faRepeat, visibility: [M] },
    {
      key: 'settings',
      icon: faGear,
      visibility: [M],
      originalSubOptions: [{ key: 'newsletter_preferences', icon: faEnvelope, visibility: [M] }],
    },
    {
      key: 'payments',
      icon: faMoneyBillWave,
      label: 'Billing',
      visibility: [D, M],
      originalSubOptions: [
        { key: 'banking', icon: faBuildingColumns, visibility: [D] },
        // The blank at the end tells it from its parent.
        { key: 'payments ', icon: faMoneyCheckDollar, visibility: [D] },
        { key: 'invoices', icon: faFileInvoiceDollar, visibility: [D, M], initialParams: { Status: 'Open' } },
        { key: 'payment_methods', icon: faCreditCard, visibility: [M] },
        { key: 'balance', icon: faScaleBalanced, visibility: [D] },
        { key: 'auto_pay', icon: faRotate, visibility: [D], shouldDisplay: paysInvoicesByItself },
        { key: 'reporting', icon: faChartLine, visibility: [D] },
        { ...invoiceItem, visibility: [D] },
        { ...paymentItem, visibility: [D] },
      ],
    },
    { key: 'order_history_item', icon: faClockRotateLeft, visibility: [D, M, S], isHiddenFromMenu: true },
    { key: 'edit_subscription_item', icon: faRepeat, visibility: [M], isHiddenFromMenu: true },
    { ...invoiceItem, visibility: [D, M] },
    { key: 'user', icon: faUsers, visibility: [D], isHiddenFromMenu: true },
    { ...paymentItem, visibility: [D, M] },
    { key: 'switch_account', icon: faArrowRightArrowLeft, visibility: [D], isHiddenFromMenu: true },
  ];
}

export function productListOption({ list_name }: NamedList): ProfileOption {
  return { key: list_name, icon: list_name === 'favorites' ? faHeart : faList, visibility: [M, D] };
}

/** A section, and the entry of the menu under which it stands. */
export type SectionPlace = readonly [key: string, parentKey?: string];

const INVOICES: SectionPlace = ['invoices', 'payments'];

const LISTS_OF_ITEMS: ReadonlyMap<string | undefined, readonly SectionPlace[]> = new Map<string, SectionPlace[]>([
  ['order_history_item', [['order_history']]],
  ['edit_subscription_item', [['my_subscriptions']]],
  // Stores have no list of payments; there they stand with the invoices that they paid.
  ['payment_item', [['payments ', 'payments'], INVOICES]],
  ['invoice_item', [INVOICES]],
  ['user', [['users']]],
]);

/** The lists that may have what a section shows alone, the right one first. Other sections belong to none. */
export const listsOfItem = (key: string | undefined): readonly SectionPlace[] => LISTS_OF_ITEMS.get(key) ?? [];
