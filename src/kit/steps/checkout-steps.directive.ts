import {
  type ComponentRef,
  DestroyRef,
  Directive,
  type OutputRef,
  ViewContainerRef,
  effect,
  inject,
  input,
  untracked,
} from '@angular/core';
import type { CheckoutStatus } from './checkout-status';
import type { CheckoutStepComponent, CheckoutStepConfig } from './checkout-step';
import { ShownSteps } from './shown-steps';

type Members = Readonly<Record<string, unknown>>;

/**
 * Shows the component of a checkout step.
 *
 * A checkout lays its steps out again after every change. The component stays through that and gets only what changed,
 * so that a half-typed card number, the focus and an open list survive.
 */
@Directive({ selector: '[qzCheckoutSteps]' })
export class CheckoutStepsDirective {
  readonly step = input.required<CheckoutStepConfig>({ alias: 'qzCheckoutSteps' });
  readonly checkoutStatus = input<CheckoutStatus>();

  private readonly view = inject(ViewContainerRef);
  private readonly shownSteps = inject(ShownSteps);
  private shown?: ComponentRef<CheckoutStepComponent>;
  private given: Members = {};
  private remove = (): void => undefined;

  constructor() {
    effect(() => {
      const [step, checkoutStatus] = [this.step(), this.checkoutStatus()];
      untracked(() => this.show(step, checkoutStatus));
    });
    inject(DestroyRef).onDestroy(() => this.remove());
  }

  private show(step: CheckoutStepConfig, checkoutStatus: CheckoutStatus | undefined): void {
    if (this.shown?.componentType !== step.component) this.create(step);
    const { instance } = this.shown!;
    const members: Members = 'checkoutStatus' in instance ? { ...step.params, checkoutStatus } : { ...step.params };
    for (const name of new Set([...Object.keys(this.given), ...Object.keys(members)])) {
      if (this.given[name] !== members[name]) this.shown!.setInput(name, members[name]);
    }
    this.given = members;
  }

  private create(step: CheckoutStepConfig): void {
    this.remove();
    this.view.clear();
    this.given = {};
    this.shown = this.view.createComponent(step.component);
    const { instance } = this.shown;
    for (const name of Object.keys(step.callbacks ?? {})) {
      const output = (instance as Record<string, OutputRef<never>>)[name]!;
      // The next layout brings new callbacks: they are looked up when the output fires.
      output.subscribe((told) => this.step().callbacks?.[name]?.(told));
    }
    this.shownSteps.add(step.value, instance);
    this.remove = () => this.shownSteps.remove(step.value, instance);
  }
}
