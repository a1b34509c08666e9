export { billingDay, fullDay, numericDay, shortDay } from './billing/billing-dates';
export { billingDocument } from './billing/billing-document';
export { Invoice } from './billing/invoice';
export { InvoiceAmountInputComponent } from './billing/invoice-amount-input.component';
export { LineItem } from './billing/line-item';
export { lineKey } from './line-item/line-key';
export { CheckoutItemComponent, type CheckoutOrder, type OrderKind } from './order-items/checkout-item.component';
export { GenericCheckoutItemComponent } from './order-items/generic-checkout-item.component';
export { ProductsCheckoutItemComponent } from './line-item/products-checkout-item.component';
