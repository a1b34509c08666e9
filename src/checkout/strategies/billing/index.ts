import type { StrategyModule } from '../../framework/checkout-strategy';
import { AddressedInvoices } from './addressed-invoices';
import { BillPayment } from './bill-payment';
import { BillSteps } from './bill-steps';
import { BusinessTerms } from './business-terms';
import { InvoiceCheckout } from './invoice-checkout';
import { InvoiceSteps } from './invoice-steps';
import { InvoicesToPay } from './invoices-to-pay';
import { OnAccountCheckout } from './on-account-checkout';
import { SentCharge } from './sent-charge';

const COMMON = [BillPayment, BillSteps, BusinessTerms, SentCharge];

export const invoices: StrategyModule = {
  strategy: InvoiceCheckout,
  providers: [...COMMON, AddressedInvoices, InvoiceCheckout, InvoiceSteps, InvoicesToPay],
};

export const onAccount: StrategyModule = {
  strategy: OnAccountCheckout,
  providers: [...COMMON, OnAccountCheckout],
};
