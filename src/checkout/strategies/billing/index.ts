/*
 * Puts together what the checkout needs for each kind of bill: one shared strategy,
 * `BillCheckout`, and the class that fills in the differences.
 */
import type { Provider, Type } from '@angular/core';
import type { StrategyModule } from '../../framework/checkout-strategy';
import { StoredPayment } from '../items/stored-payment';
import { AddressedInvoices } from './addressed-invoices';
import { BILL, type Bill, BillCheckout } from './bill-checkout';
import { BillPayment } from './bill-payment';
import { BillSteps } from './bill-steps';
import { BusinessTerms } from './business-terms';
import { InvoiceCheckout } from './invoice-checkout';
import { InvoiceSteps } from './invoice-steps';
import { InvoicesToPay } from './invoices-to-pay';
import { OnAccountCheckout } from './on-account-checkout';
import { SentCharge } from './sent-charge';

/**
 * `BillCheckout` knows its bill by the token `BILL` alone, so a new kind needs a class that
 * implements `Bill` and, in `parts`, whatever that class injects beyond the shared providers.
 */
const billCheckout = (bill: Type<Bill>, ...parts: readonly Provider[]): StrategyModule => ({
  strategy: BillCheckout,
  providers: [
    ...[BillCheckout, BillPayment, BillSteps, BusinessTerms, SentCharge, StoredPayment],
    { provide: BILL, useClass: bill },
    ...parts,
  ],
});

export const invoices = billCheckout(InvoiceCheckout, AddressedInvoices, InvoiceSteps, InvoicesToPay);
export const onAccount = billCheckout(OnAccountCheckout);
