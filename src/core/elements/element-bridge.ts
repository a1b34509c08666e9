import {
  ApplicationRef,
  ComponentMirror,
  ComponentRef,
  EnvironmentInjector,
  Type,
  createComponent,
  isSignal,
  reflectComponentType,
} from '@angular/core';
import { NgElementStrategy, NgElementStrategyEvent, NgElementStrategyFactory } from '@angular/elements';
import { OutputRefSubscription } from '@angular/core';
import { Subject } from 'rxjs';

/** How long a removed element keeps its component, in case the page only moves it. */
const DESTROY_DELAY_MS = 10;

/**
 * Joins one element of the page to its component.
 *
 * The framework's own bridge never comes back to life once an element has been out of the page for longer than the
 * delay, which a merchant's tab or drawer does all the time. This one makes a new component with the same inputs.
 */
class ElementBridge implements NgElementStrategy {
  readonly events = new Subject<NgElementStrategyEvent>();

  private readonly inputs = new Map<string, unknown>();
  private component?: ComponentRef<unknown>;
  private outputs: OutputRefSubscription[] = [];
  private destruction?: ReturnType<typeof setTimeout>;

  constructor(
    private readonly mirror: ComponentMirror<unknown>,
    private readonly injector: EnvironmentInjector,
  ) {}

  connect(element: HTMLElement): void {
    clearTimeout(this.destruction);
    this.component ??= this.create(element);
  }

  disconnect(): void {
    this.destruction = setTimeout(() => {
      this.outputs.forEach((output) => output.unsubscribe());
      this.component?.destroy();
      this.component = undefined;
    }, DESTROY_DELAY_MS);
  }

  getInputValue(name: string): unknown {
    if (!this.component) return this.inputs.get(name);
    const value = (this.component.instance as Record<string, unknown>)[name];
    return isSignal(value) ? value() : value;
  }

  setInputValue(name: string, value: unknown): void {
    this.inputs.set(name, value);
    this.component?.setInput(this.publicName(name), value);
  }

  private create(element: HTMLElement): ComponentRef<unknown> {
    const component = createComponent(this.mirror.type, { environmentInjector: this.injector, hostElement: element });
    for (const { propName, templateName } of this.mirror.inputs) {
      if (this.inputs.has(propName)) component.setInput(templateName, this.inputs.get(propName));
    }
    const instance = component.instance as Record<
      string,
      { subscribe(next: (value: unknown) => void): OutputRefSubscription }
    >;
    this.outputs = this.mirror.outputs.map(({ propName, templateName }) =>
      instance[propName]!.subscribe((value) => this.events.next({ name: templateName, value })),
    );
    this.injector.get(ApplicationRef).attachView(component.hostView);
    component.changeDetectorRef.detectChanges();
    return component;
  }

  private publicName(propName: string): string {
    return this.mirror.inputs.find((input) => input.propName === propName)?.templateName ?? propName;
  }
}

export function elementBridgeFactory(
  component: Type<unknown>,
  injector: EnvironmentInjector,
): NgElementStrategyFactory {
  const mirror = reflectComponentType(component);
  if (!mirror) throw new TypeError(`${component.name} is not a component`);
  return { create: () => new ElementBridge(mirror, injector) };
}
