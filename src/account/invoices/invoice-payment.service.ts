import { Injectable, inject } from '@angular/core';
import { PopupManagerService, type ConfirmationPopupData } from '../../kit/dialogs/popup-manager.service';
import { InvoiceCheckoutUrlBuilder } from '../../kit/navigation/invoice-checkout-url-builder';
import { Invoice } from '../../lines';
import { leavePage } from '../../shared/leave-page';
import type { ListSelection } from '../lists/list-selection';

/** The checkout takes no more at once. */
const LIMIT = 25;

const TOO_MANY: ConfirmationPopupData = {
  title: 'Too many invoices',
  body: 'You can only pay up to 25 invoices at once. By proceeding you will pay the first 25 invoices',
  confirmText: 'Proceed',
  declineText: 'Change selection',
};

const questionFor = (credits: readonly Invoice[], related: readonly Invoice[]): ConfirmationPopupData => ({
  title:
    credits.length === 1
      ? `This credit is associated with the invoice ${related.map((one) => `#${one.externalOrShortId}`).join(', ')}`
      : 'Some of the credits are associated with invoices',
  body: credits.length === 1 ? 'Select the associated invoice?' : 'Select the associated invoices as well?',
  confirmText: 'Include invoices',
  declineText: 'Proceed without credit',
});

type Ids = ReadonlySet<string>;

const idsOf = (invoices: readonly Invoice[]): Ids => new Set(invoices.map(({ id }) => id));

const once = (invoices: readonly Invoice[]): Invoice[] => [...new Map(invoices.map((one) => [one.id, one])).values()];

/**
 * The chosen invoices in their order, each with the open credits that were given for it, whether those were chosen or
 * not. A credit stands behind the first of its invoices.
 */
function inGroups(chosen: readonly Invoice[], refused: Ids): readonly (readonly Invoice[])[] {
  const own = new Map(chosen.map((one) => [one.id, one]));
  const creditsOf = (invoice: Invoice): readonly Invoice[] => [
    ...invoice.openCreditsForInvoice.map((record) => own.get(record.id) ?? Invoice.fromAPI(record)),
    ...chosen.filter((one) => one.openInvoicesForCredit.some(({ id }) => id === invoice.id)),
  ];
  const claimed = idsOf(chosen.flatMap((one) => (one.isCredit ? [] : creditsOf(one))));
  const placed = new Set<string>(refused);
  return chosen
    .filter((one) => !one.isCredit || !claimed.has(one.id))
    .map((one) => {
      const group = once(one.isCredit ? [one] : [one, ...creditsOf(one)]).filter(({ id }) => !placed.has(id));
      group.forEach(({ id }) => placed.add(id));
      return group;
    });
}

const amountsOf = (invoices: readonly Invoice[]): Readonly<Record<string, number>> =>
  Object.fromEntries(invoices.map(({ id, uncoveredAmount }) => [id, uncoveredAmount]));

/** What is paid for one invoice: its credits come off. */
export const amountsWithCredits = (invoice: Invoice): Readonly<Record<string, number>> =>
  amountsOf(inGroups([invoice], new Set()).flat());

/** As many groups from the beginning as can be paid at once: none is torn apart. */
function firstOf(groups: readonly (readonly Invoice[])[]): readonly Invoice[] {
  const first: Invoice[] = [];
  for (const group of groups) {
    if (first.length + group.length > LIMIT) break;
    first.push(...group);
  }
  return first.length ? first : groups.flat().slice(0, LIMIT);
}

/** The way from the list of invoices to their checkout. What is chosen there changes only when it is gone to the end. */
@Injectable({ providedIn: 'root' })
export class InvoicePaymentService {
  private readonly popups = inject(PopupManagerService);
  private readonly addresses = inject(InvoiceCheckoutUrlBuilder);

  /**
   * @param count how many invoices count as chosen, also those that were never loaded
   * @param loadFirst gives the first of them in the list's order: those that "the first 25" means to its reader
   */
  async pay(
    selection: ListSelection<Invoice>,
    count: number,
    loadFirst: (limit: number) => Promise<readonly Invoice[]>,
  ): Promise<void> {
    const isLoaded = selection.records().length === count;
    const chosen = isLoaded ? selection.records() : await loadFirst(LIMIT);

    // When all that was found is chosen, so are the invoices of its credits.
    const credits = isLoaded ? chosen.filter((one) => one.isCredit && this.missing(one, chosen).length > 0) : [];
    const related = once(credits.flatMap((credit) => this.missing(credit, chosen)));
    const answer = related.length ? await this.ask(questionFor(credits, related)) : true;
    if (answer === undefined) return;
    const refused = answer ? [] : credits;
    const wanted = (answer ? [...chosen, ...related] : chosen).filter((one) => !refused.includes(one));

    const groups = inGroups(wanted, idsOf(refused));
    const all = groups.flat();
    const isTooMuch = all.length + count - chosen.length > LIMIT;
    if (isTooMuch && !(await this.ask(TOO_MANY))) return;
    if (isLoaded) selection.change(all, refused);
    leavePage(this.addresses.createCheckoutUrl({ invoicesIdsAndAmounts: amountsOf(firstOf(groups)) }));
  }

  /** Open invoices of a credit that were not chosen with it. */
  private missing(credit: Invoice, chosen: readonly Invoice[]): readonly Invoice[] {
    return credit.openInvoicesForCredit.filter(({ id }) => !chosen.some((one) => one.id === id));
  }

  /** Nothing when the question was closed without an answer. */
  private ask(question: ConfirmationPopupData): Promise<boolean | undefined> {
    return this.popups.openConfirmationPopup(question).catch((refusal: unknown) => {
      if (refusal instanceof Error) throw refusal;
      return refusal === 'decline' ? false : undefined;
    });
  }
}
