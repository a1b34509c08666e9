/*
 * Builds the section that shows the order, with a single step that stays open and has neither icon
 * nor header.
 */
import type { CheckoutOrder, OrderKind } from '../../../lines';
import { type CheckoutSection, checkoutStep } from '../../../kit/steps/checkout-step';
import { OrderSummaryStepComponent } from './order-summary-step.component';

/**
 * All but subtitle and warningMessage goes into params, whose names have to match the inputs of
 * OrderSummaryStepComponent.
 */
interface Summary extends Pick<CheckoutSection, 'subtitle' | 'warningMessage'> {
  readonly context: OrderKind;
  readonly items: CheckoutOrder | undefined;
  readonly currentQuantity?: number;
  readonly onQuantityChange?: (quantity: number) => void;
}

/** The last section of a checkout: what is being bought. */
export const orderSummarySection = ({ subtitle, warningMessage, ...params }: Summary): CheckoutSection => ({
  section: 'Order Summary',
  subtitle,
  warningMessage,
  steps: [
    checkoutStep({
      value: 'order_summary',
      component: OrderSummaryStepComponent,
      params,
      alwaysOpen: true,
      hideIcon: true,
      hideHeader: true,
    }),
  ],
});
