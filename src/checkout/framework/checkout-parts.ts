import type { Provider } from '@angular/core';
import { ShownSteps } from '../../kit/steps/shown-steps';
import { CheckoutMessages } from './checkout-messages';
import { CheckoutTotal } from './checkout-total';
import { CheckoutVisit } from './checkout-visit';
import { OrderPlacing } from './order-placing';
import { SentOrder } from './sent-order';
import { StepPosition } from './step-position';

/** What each checkout has for itself, and every strategy finds there. */
export const CHECKOUT_PARTS: Provider[] = [
  CheckoutMessages,
  CheckoutTotal,
  CheckoutVisit,
  OrderPlacing,
  SentOrder,
  ShownSteps,
  StepPosition,
];
