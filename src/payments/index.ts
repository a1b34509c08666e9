export { AchOnboardingMainComponent } from './bank/ach-onboarding-main.component';
export { NewCreditCardFormComponent } from './card/new-credit-card-form.component';
export { APPLE_PAY, ApplePayNativeService } from './wallets/apple-pay-native.service';
export { WalletPaymentsService } from './wallets/wallet-payments.service';
export { creditCardFormat } from './methods/credit-card-format';
export { PaymentMethodsManagementItemComponent } from './methods/payment-methods-management-item.component';
export { PaymentMethodsManagementComponent } from './methods/payment-methods-management.component';
export { PaymentMethodsService } from './payment-methods.service';
export { StoredMethodsService } from './stored-methods.service';
