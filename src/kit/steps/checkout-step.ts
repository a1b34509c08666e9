import type { Signal, Type } from '@angular/core';
import type { InputsOf, ListenersOf } from '../display/late-component.directive';
import type { CheckoutStatus } from './checkout-status';
import type { RichText } from './rich-text';

export type NextButtonState = 'enabled' | 'disabled' | 'hidden';

/**
 * What a checkout asks the component of a step. Everything may be absent. All but functions are signals, best `computed()`
 * from the inputs, so that headers and buttons follow.
 */
export interface CheckoutStepComponent {
  /** An input: whoever declares it gets what is known of the checkout. */
  readonly checkoutStatus?: Signal<CheckoutStatus>;
  /** The header's line. */
  readonly title?: Signal<RichText>;
  /**
   * Whether the shopper has given what the step is for: a check mark, and "Edit" in place of "Add". Where nothing is
   * missing either, there is no answer: otherwise the step is marked once he has left it.
   */
  readonly hasValue?: Signal<boolean | undefined>;
  /** Whether an order may be placed as far as this step is concerned; yes without it. */
  readonly canCheckout?: Signal<boolean>;
  /** Whether it is still being found out what the shopper has given. Nothing is missing then, and an order waits for it. */
  readonly isPending?: Signal<boolean>;
  /** "enabled" without it. */
  readonly nextButtonState?: Signal<NextButtonState>;
  /** Asked when a guest places the order: marks what is missing in the step, and says whether nothing is. */
  reflectCheckoutError?(): boolean;
  /** What he reads then, where something is not missing but wrong. */
  readonly mistake?: Signal<string | undefined>;
  /** For a step that asks in a dialog: runs in place of opening the step. */
  openDialog?(): void;
  /** Whether that dialog is on its way or open: on a slow line the header says that something happens. */
  readonly isAsking?: Signal<boolean>;
}

interface StepLook {
  /** Names the step among those of its checkout: in the server's configuration, in its errors and in `data-hook`s. */
  readonly value: string;
  /** A short text in the header. */
  readonly description?: string;
  readonly panelDescriptionConfig?: { readonly withValue: string; readonly withOutValue: string };
  readonly hideIcon?: boolean;
  readonly hideHeader?: boolean;
  readonly hideNextButton?: boolean;
  readonly alwaysOpen?: boolean;
  readonly expandByDefault?: boolean;
  /** The header says it all. Such a step can be opened only when the store has something to say in it. */
  readonly noContent?: boolean;
  readonly isDisabled?: boolean;
  /** Shown whatever the store's configuration of the checkout says. */
  readonly force_display?: boolean;
}

interface StepDefinition<C> extends StepLook {
  readonly component: Type<C>;
  /** Values for the component's inputs. */
  readonly params?: InputsOf<C, 'checkoutStatus'>;
  /** Listeners for its outputs. */
  readonly callbacks?: ListenersOf<C>;
}

/** A step as a checkout lays it out. */
export interface CheckoutStepConfig extends StepLook {
  readonly component: Type<CheckoutStepComponent>;
  readonly params?: Readonly<Record<string, unknown>>;
  readonly callbacks?: Readonly<Record<string, (told: never) => void>>;
}

export interface CheckoutSection {
  /** The title. It tells the sections of a checkout apart. */
  readonly section: string;
  readonly steps: readonly CheckoutStepConfig[];
  readonly subtitle?: string;
  readonly warningMessage?: string;
}

/** Describes a step. The compiler holds its params and callbacks against the component. */
export const checkoutStep = <C extends object>(definition: StepDefinition<C>): CheckoutStepConfig =>
  definition as unknown as CheckoutStepConfig;
