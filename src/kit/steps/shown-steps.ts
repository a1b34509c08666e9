import { Injectable, computed, signal } from '@angular/core';
import type { CheckoutStepComponent } from './checkout-step';

/** The components of the steps that are on the page. Each checkout page provides its own. */
@Injectable()
export class ShownSteps {
  private readonly components = signal<ReadonlyMap<string, CheckoutStepComponent>>(new Map());

  /** Whether one of them is still finding out what it was given. */
  readonly isPending = computed(() => [...this.components().values()].some((step) => step.isPending?.()));

  /** By the step's `value`. */
  find(value: string): CheckoutStepComponent | undefined {
    return this.components().get(value);
  }

  add(value: string, component: CheckoutStepComponent): void {
    this.components.update((shown) => new Map(shown).set(value, component));
  }

  remove(value: string, component: CheckoutStepComponent): void {
    this.components.update((shown) =>
      shown.get(value) === component ? new Map([...shown].filter(([key]) => key !== value)) : shown,
    );
  }
}
