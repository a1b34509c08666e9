import {
  ApplicationRef,
  ComponentRef,
  EnvironmentInjector,
  OutputRef,
  Type,
  createComponent,
  isSignal,
  reflectComponentType,
} from '@angular/core';
import { sayWhatIsWrong } from '../../shared/say-what-is-wrong';
import { keepTyping } from '../typing/keep-typing';

/** How long a removed element keeps its component, in case the page only moves it. */
const DESTROY_DELAY_MS = 10;

/** Frameworks set the attributes of an element one by one, some after they have put it on the page. */
const MISSING_FOR_GOOD_MS = 2000;

/** By this the shared styles know what is ours, as dialogs and messages are: they can't ask for the beginning of a tag. */
const OURS = 'qz-element';

type Unheard = Readonly<Record<string, ((detail: unknown) => unknown) | undefined>>;
const unheardBy = (instance: unknown): Unheard => (instance as { readonly unheard?: Unheard }).unheard ?? {};

/** `merchantId` as `merchant-id`. */
export const attributeName = (input: string) => input.replace(/[A-Z]/g, (letter) => `-${letter.toLowerCase()}`);

/**
 * Makes the class of a custom element that shows a component.
 *
 * The framework's own bridge never comes back to life once an element has been out of the page for longer than the
 * delay, which a merchant's tab or drawer does all the time. This one makes a new component with the same inputs.
 *
 * What nobody on the page listens to, a component may do by itself: `unheard = { goToCheckout: (purchase) => … }`.
 *
 * A component names in `static readable` the members that its page may read besides, and in `static needs` the attributes
 * without which it has nothing to show: `['merchant-id', 'group-id or container']`.
 */
export function customElement(component: Type<unknown>, injector: EnvironmentInjector): CustomElementConstructor {
  const mirror = reflectComponentType(component);
  if (!mirror) throw new TypeError(`${component.name} is not a component`);
  const inputs = mirror.inputs.map(({ propName, templateName }) => ({ propName, templateName }));
  const { readable = [], needs = [] } = component as Readonly<Partial<Record<'readable' | 'needs', readonly string[]>>>;
  const byAttribute = new Map(inputs.map((input) => [attributeName(input.templateName), input.propName]));

  class ComponentElement extends HTMLElement {
    static readonly observedAttributes = [...byAttribute.keys()];

    /** What the page has set, by property name: kept for the next component when this one goes. */
    private readonly given = new Map<string, unknown>();
    private component?: ComponentRef<unknown>;
    /** What the page put inside. A component may show it until it has something better. */
    private placed?: Node[];
    private destruction?: ReturnType<typeof setTimeout>;
    /** What the page listens to. From before the element was defined, nobody knows: there, it prevents the default. */
    private readonly heard = new Set<string>();

    override addEventListener(...listener: Parameters<HTMLElement['addEventListener']>): void {
      this.heard.add(listener[0]);
      super.addEventListener(...listener);
    }

    connectedCallback(): void {
      clearTimeout(this.destruction);
      this.takeEarlyValues();
      this.component ??= this.createComponent();
    }

    disconnectedCallback(): void {
      this.destruction = setTimeout(() => {
        const { parentNode, nextSibling } = this;
        this.component?.destroy();
        this.component = undefined;
        // The framework takes the element away too. The page may only have put aside what it stands in.
        parentNode?.insertBefore(this, nextSibling);
      }, DESTROY_DELAY_MS);
    }

    attributeChangedCallback(attribute: string, _old: string | null, value: string | null): void {
      this.takeEarlyValues();
      this.give(byAttribute.get(attribute)!, value);
    }

    read(name: string): unknown {
      this.takeEarlyValues();
      if (!this.component) return this.given.get(name);
      const value = (this.component.instance as Record<string, unknown>)[name];
      return isSignal(value) ? value() : value;
    }

    give(name: string, value: unknown): void {
      this.given.set(name, value);
      const input = inputs.find(({ propName }) => propName === name)!;
      this.component?.setInput(input.templateName, value);
    }

    /** A property set before the element was defined is a plain one, and would hide the input of its name. */
    private takeEarlyValues(): void {
      for (const { propName } of inputs) {
        if (!Object.hasOwn(this, propName)) continue;
        const value = Reflect.get(this, propName) as unknown;
        Reflect.deleteProperty(this, propName);
        this.give(propName, value);
      }
    }

    private createComponent(): ComponentRef<unknown> {
      const typeOn = keepTyping(this);
      // Of a page that writes its markup anew: nothing happens when one clicks what an element had drawn there.
      if (!this.placed && this.hasAttribute(OURS)) this.replaceChildren();
      this.toggleAttribute(OURS, true);
      this.placed ??= [...this.childNodes];
      const created = createComponent(component, {
        environmentInjector: injector,
        hostElement: this,
        projectableNodes: [this.placed],
      });
      for (const { propName, templateName } of inputs) {
        if (this.given.has(propName)) created.setInput(templateName, this.given.get(propName));
      }
      for (const { propName, templateName } of mirror!.outputs) {
        (created.instance as Record<string, OutputRef<unknown>>)[propName]!.subscribe((detail) => {
          if (!this.isConnected) return;
          const isOpen = this.dispatchEvent(new CustomEvent(templateName, { detail, cancelable: true }));
          if (isOpen && !this.heard.has(templateName)) unheardBy(created.instance)[templateName]?.(detail);
        });
      }
      injector.get(ApplicationRef).attachView(created.hostView);
      created.changeDetectorRef.detectChanges();
      typeOn();
      // What stands inside is to be seen until the page has more, which can be when somebody scrolls there.
      if (needs.length && !this.placed.some((node) => node instanceof Element)) {
        setTimeout(() => this.sayWhatIsMissing(), MISSING_FOR_GOOD_MS);
      }
      return created;
    }

    private sayWhatIsMissing(): void {
      const isMissing = (attribute: string) => !this.given.get(byAttribute.get(attribute)!);
      const missing = needs.find((names) => names.split(' or ').every(isMissing));
      if (missing && this.component) sayWhatIsWrong(this.localName, `it has no ${missing}`);
    }
  }

  for (const { propName } of inputs) {
    Object.defineProperty(ComponentElement.prototype, propName, {
      configurable: true,
      enumerable: true,
      get(this: ComponentElement) {
        return this.read(propName);
      },
      set(this: ComponentElement, value: unknown) {
        this.give(propName, value);
      },
    });
  }
  for (const name of readable) {
    Object.defineProperty(ComponentElement.prototype, name, {
      get(this: ComponentElement) {
        return this.read(name);
      },
    });
  }
  return ComponentElement;
}
