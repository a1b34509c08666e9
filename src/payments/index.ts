export { BillingAddressFieldsComponent } from './card/billing-address-fields.component';
export { type BillingAddressUpdate } from './card/billing-address';
export { type CardReceiver, NewCreditCardFormComponent } from './card/new-credit-card-form.component';
export { PaymentGatewayService } from './gateways/payment-gateway.service';
export { WalletPaymentsService } from './wallets/wallet-payments.service';
export { StoredMethodsService, newMethodIn } from './stored-methods.service';
export { PaymentMethodsManagementComponent } from './methods/payment-methods-management.component';
export { PaymentMethodsService } from './payment-methods.service';
