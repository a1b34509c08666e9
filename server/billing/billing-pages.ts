/*
 * Draws the page where a business sees its invoices, ticks those to pay and finds its latest
 * payments, and a plain page for a single invoice document. `billing` decides what a visitor gets:
 * a way to sign in, a link to the trade site, or the invoices themselves. The list is a form that
 * leads to the checkout, with each ticked invoice as a field named by its id and valued by its
 * open amount. Nothing is paid or changed here.
 */
import type { InvoiceRecord } from '../../src/core/rest/answers';
import { actingFor, businessUserOf } from '../accounts/who';
import { money } from '../checkout/order-total';
import { liveElement } from '../pages/elements';
import { heading, html, type Html } from '../pages/html';
import type { PageRoute, Visit } from '../pages/page';
import { isTrade } from '../sites/configuration';
import { billsOf } from './bills';
import { keptCharges } from './charges';

/**
 * Only states that need other words are named here. The rest get a capital letter in `stateOf`, so
 * "open" becomes "Open" and a missing state stays empty.
 */
const STATES: Readonly<Record<string, string>> = {
  partially_paid: 'Partly paid',
  payment_confirmed: 'Payment confirmed',
  chargedback: 'Charged back',
};

const stateOf = ({ invoice_state: state = '' }: InvoiceRecord): string =>
  STATES[state] ?? state.charAt(0).toUpperCase() + state.slice(1);

/**
 * A bare day is read as midnight UTC. Without the same zone for the output, a server west of it
 * would show the day before.
 */
const day = (text: string | undefined): string =>
  text
    ? new Date(text).toLocaleDateString('en-US', { month: 'short', day: 'numeric', year: 'numeric', timeZone: 'UTC' })
    : '';

/**
 * Unapplied cash is tested first, so it keeps that name even if the import gave it a friendlier
 * one.
 */
const kindOf = (invoice: InvoiceRecord): string => {
  if (invoice.is_unapplied_cash) return 'Unapplied cash';
  return invoice.data_import_metadata?.friendly_invoice_name ?? (invoice.is_credit ? 'Credit' : 'Invoice');
};

/** Ticked invoices become keys of the checkout's address, as the form itself writes them. */
const row = (invoice: InvoiceRecord): Html => {
  const { id, open_amount: open = 0, invoice_due_date: due } = invoice;
  const name = invoice.external_invoice_id ?? invoice.external_resource_id ?? id;
  // A credit has a negative open amount and so can be ticked to offset invoices. It gets no link
  // to pay by itself, since that also needs an amount above zero.
  const isOpen = open !== 0 && !invoice.is_unapplied_cash && invoice.invoice_state !== 'failed';
  // A disabled box is not submitted, so what can't be paid never reaches the checkout. The small
  // "of" amount appears only when the open amount differs from the total, as after a part payment.
  return html`<li>
    ${
      isOpen
        ? html`<input type="checkbox" name="${id}" value="${open}" id="${id}" />`
        : html`<input type="checkbox" disabled id="${id}" />`
    }
    <label for="${id}"
      ><b>${kindOf(invoice)} #${name}</b><small>${stateOf(invoice)}${due ? html`, due ${day(due)}` : ''}</small></label
    >
    <span
      >${money(open)}${open === invoice.total_amount ? '' : html`<small>of ${money(invoice.total_amount ?? 0)}</small>`}</span
    >
    ${
      isOpen && open > 0
        ? html`<a href="/checkout?checkoutType=invoices&${encodeURIComponent(id)}=${open}" aria-label="Pay #${name}"
            >Pay</a
          >`
        : html`<span></span>`
    }
  </li>`;
};

/** How many payments the page of invoices shows. */
const LATEST = 5;

const payments = (visit: Visit, payer: string): Html => {
  // These charges are expected newest first, as `historyOf` also assumes when it turns them round.
  // The first five are therefore the latest.
  const charges = keptCharges(visit.session).get(payer) ?? [];
  // Without payments the heading and the link are left out too.
  if (!charges.length) return html``;
  return html`<h2>Your latest payments</h2>
    <ul class="billing-list">
      ${charges.slice(0, LATEST).map(({ id, charge_state: state, invoices = [], payment_details: details }) => {
        const purpose = invoices.length ? invoices.map((invoice) => invoice.id).join(', ') : 'On account';
        return html`<li class="billing-payment">
          <span><b>Payment #${id}</b><small>${purpose}</small></span>
          <span>${money(details?.total_amount?.units ?? 0)}<small>${state}</small></span>
        </li>`;
      })}
    </ul>
    <p><a href="/profile?section=payments&sub_section=payments%20">All payments</a></p>`;
};

/**
 * A form without a method sends its fields in the address, and the hidden field tells the checkout
 * that they are invoices.
 */
const plainInvoices = (invoices: readonly InvoiceRecord[]): Html =>
  html`<form action="/checkout">
    <input type="hidden" name="checkoutType" value="invoices" />
    <ul class="billing-list">
      ${invoices.map(row)}
    </ul>
    <p class="billing-pay"><button class="store-button">Pay selected</button></p>
  </form>`;

const billing = (visit: Visit): Html => {
  // A page visit is no API call, so the session is wrapped with empty data to ask who the user is.
  const user = businessUserOf({ session: visit.session, data: {} });
  const payer = user && actingFor({ session: visit.session, data: {} }, user);
  // This covers both a visitor without a business user and a user with no business to act for. It
  // comes before the test of the site, so signing in is asked for first.
  if (!payer) {
    return html`<p>Sign in with your business account to see and pay its invoices.</p>
      <p><a class="store-button" href="/login">Sign in</a></p>`;
  }
  if (!isTrade(visit.session.site)) {
    return html`<p><a class="store-button" href="/invoices?site=trade">To the invoices of your supplier</a></p>`;
  }
  // The payer is known already, so `billsOf` is used directly instead of `invoicesOf`, which would
  // need a call.
  const invoices = billsOf(visit.session, payer);
  return html`<p>
      Tick what you want to pay. Money without an invoice goes
      <a href="/checkout?payment-id=on-account-payment">onto your account</a>.
    </p>
    ${liveElement('profile-invoices', {}, plainInvoices(invoices))} ${payments(visit, payer)}`;
};

export const billingPages: readonly PageRoute[] = [
  {
    paths: ['/invoices'],
    samples: ['/invoices?site=trade'],
    page: (visit) => ({ title: 'Your invoices', main: html`${heading('Your invoices')} ${billing(visit)}` }),
  },
  {
    paths: ['/invoice-documents/:id'],
    samples: ['/invoice-documents/INV-31?site=trade'],
    // The id is shown as it stands in the address and is not looked up, so an unknown one gets a
    // page as well.
    page: ({ params }) => ({
      title: `Invoice ${params['id']}`,
      main: html`${heading(`Invoice ${params['id']}`)}
        <p>Here the distributor’s accounting would show its own document.</p>
        <p><a href="/invoices">Back to your invoices</a></p>`,
    }),
  },
];
