import { PaymentMethod } from '../../shared/payment-method';

export * from '../../shared/payment-method';

// The older screens build their payment methods through this name.
(window.VornNetObjects ??= {})['PaymentMethod'] = PaymentMethod;
