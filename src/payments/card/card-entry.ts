import type { CustomerModel } from '../../core/models/customer';
import type { PaymentGatewayService } from '../gateways/payment-gateway.service';
import type { CardField } from './card-fields';
import type { LocalCard } from './local-card';

/** Where a processor puts its fields, and for whom. */
export interface CardFormParts {
  readonly gateways: PaymentGatewayService;
  readonly customer: CustomerModel;
  readonly receiverId: unknown;
  readonly form: HTMLElement;
  /** What the fields fill. */
  readonly places: Readonly<Record<CardField, HTMLElement>>;
}

/** What the shopper typed beside the processor's own fields. */
export interface CardDetails {
  readonly cardholderName: string;
  readonly postalCode: string;
  readonly billingAddress: Readonly<Record<string, unknown>>;
  /** Only where the card is typed into our own fields. */
  readonly local: LocalCard;
}

/** The fields of one card, ready to be filled in. */
export interface CardEntry {
  /** Whether the fields say by themselves that what they hold is a card; those that don't are asked when it is sent. */
  readonly isValid?: () => boolean;
  /** Gives what stands for the card from now on. Fails with a `CardFault`. */
  tokenize(details: CardDetails): Promise<unknown>;
  /** Puts the caret into a field of the processor's. */
  focus?(field: CardField): void;
  destroy?(): void;
}

export type OpenCardEntry = (parts: CardFormParts) => Promise<CardEntry>;

/** Why a card was not taken, and which fields are to blame. */
export class CardFault {
  constructor(
    readonly message: string,
    readonly invalidFieldKeys: readonly string[] = [],
  ) {}
}

export const INVALID_CARD = 'Invalid payment method information.';
