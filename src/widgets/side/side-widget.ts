import type { Listeners } from '../../shared/frame-calls';
import type { Identifier } from '../../shared/identifier';
import { BaseWidget } from '../base/base-widget';
import { type ConstructorFunction, constructorFunction } from '../base/constructor-function';
import { type InlineWidget, type WidgetArguments, addElement, fillInline } from '../inline/inline-widget';

/** An element of the shop that a panel of the page shows. */
export interface SideWidget extends InlineWidget {
  /** The elements of the page know its customer, and whether one sees them. */
  customerChanged(customer?: object | null): void;
  opened(): void;
  closed(): void;
}

export const onItsOwn: Pick<SideWidget, 'customerChanged' | 'opened' | 'closed'> = {
  customerChanged: () => undefined,
  opened: () => undefined,
  closed: () => undefined,
};

/** What a panel asks of the page around it. */
export interface SideCalls {
  openUs(): unknown;
  closeUs(): unknown;
  /** Ends with false when nobody signs in. */
  goToLogin(): Promise<boolean>;
}

interface Definition<Calls> {
  readonly name: string;
  readonly element: string;
  /** What it asks beyond that. */
  readonly messages?: readonly Extract<keyof Calls, string>[];
  /** It shows what belongs to somebody, who has to be known first. */
  readonly isPersonal?: boolean;
  readonly inputs?: (page: Listeners<Calls>, merchantId: Identifier) => object;
}

type SideWidgetWith<Calls> = SideWidget & Listeners<SideCalls> & Listeners<Calls>;

/** @typeParam Calls what it asks beyond opening, closing and signing in */
export const sideWidget = <Calls = object>({ name, element, messages = [], isPersonal, inputs }: Definition<Calls>) =>
  constructorFunction<SideWidgetWith<object>, WidgetArguments>(
    function (...given) {
      fillInline(this, name, given);
      this.registerMessages(['openUs', 'closeUs', 'goToLogin', ...messages]);
      const merchantId = given[1]?.['merchant_id'] as Identifier;
      if (!isPersonal) addElement(this, element, inputs?.(this as unknown as Listeners<Calls>, merchantId));
    },
    {
      ...onItsOwn,
      /** Anew each time: it may be somebody else by now. */
      async opened() {
        // The sign-in that it asks for opens it once more.
        if (!isPersonal || this['isAsking']) return;
        this['isAsking'] = true;
        const isKnown = (await this.goToLoginCallback?.()) !== false;
        this['isAsking'] = false;
        if (!isKnown) return;
        this.customElement?.remove();
        addElement(this, element);
      },
    },
    BaseWidget,
  ) as unknown as ConstructorFunction<SideWidgetWith<Calls>, WidgetArguments>;
