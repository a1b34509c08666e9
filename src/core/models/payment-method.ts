export * from '../../shared/payment-method';
