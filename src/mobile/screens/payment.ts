/** Taken by itself: who loads a whole room gets everything that others may use of it. */
export { PaymentFormComponent } from '../../checkout';
