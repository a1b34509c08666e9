import { BaseWidget } from '../base/base-widget';
import { constructorFunction } from '../base/constructor-function';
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

/** Hands what the element wants to whoever registered for it. */
export const passOn =
  (widget: InlineWidget, message: string) =>
  (data?: unknown): unknown =>
    (widget[`${message}Callback`] as ((data: unknown) => unknown) | undefined)?.(data);

interface Definition {
  readonly name: string;
  readonly element: string;
  /** What is asked of the page, besides closing the panel. */
  readonly messages?: readonly string[];
  /** It shows what belongs to somebody, who has to be known first. */
  readonly isPersonal?: boolean;
  readonly inputs?: (widget: SideWidget, merchantId: unknown) => object;
}

export const sideWidget = ({ name, element, messages = [], isPersonal, inputs }: Definition) =>
  constructorFunction<SideWidget, WidgetArguments>(
    function (...given) {
      fillInline(this, name, given);
      this.registerMessages(['closeUs', 'goToLogin', ...messages]);
      if (!isPersonal) addElement(this, element, inputs?.(this, given[1]?.['merchant_id']));
    },
    {
      ...onItsOwn,
      /** Anew each time: it may be somebody else by now. */
      async opened() {
        // The sign-in that it asks for opens it once more.
        if (!isPersonal || this['isAsking']) return;
        this['isAsking'] = true;
        const isKnown = (await passOn(this, 'goToLogin')()) !== false;
        this['isAsking'] = false;
        if (!isKnown) return;
        this.customElement?.remove();
        addElement(this, element);
      },
    },
    BaseWidget,
  );
