/*
 * Answers from one server configuration whether a step is shown and which text goes with it. load
 * starts the request and does not wait for it. The lookups read the loaded value anew at each
 * call; until there is one, every step counts as enabled and has an empty description.
 */
import { Injectable, inject } from '@angular/core';
import { SellerConfig } from '../../core/configuration/seller-config';
import type { CheckoutConfig } from '../../core/rest/answers';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { latestLoad } from '../../kit/state/latest-load';
import type { CheckoutSection } from '../../kit/steps/checkout-step';

/** Which steps the store has switched off, and what it wants to say in the others. */
@Injectable()
export class StepsConfig {
  private readonly vornNet = inject(VornNetService);
  private readonly config = inject(SellerConfig);

  readonly checkoutConfig = latestLoad<CheckoutConfig>();

  load(): void {
    void this.checkoutConfig.run(() => this.vornNet.transactions.getCheckoutConfig(this.config.actualEntity));
  }

  isEnabled(step: string): boolean {
    const found = this.stepConfig(step);
    // A step that the configuration doesn't mention stays on; one that is mentioned without a
    // truthy enabled is off.
    return !found || Boolean(found.enabled);
  }

  /** Markup of the server. */
  description(step: string): string {
    return this.stepConfig(step)?.description ?? '';
  }

  /** The sections without what is switched off. */
  shownOf(sections: readonly CheckoutSection[]): readonly CheckoutSection[] {
    // force_display outweighs the switch. A section left without steps goes too: of [a, b] and
    // [c], with b and c off, only [a] remains.
    return sections
      .map((section) => ({
        ...section,
        steps: section.steps.filter(({ value, force_display }) => force_display || this.isEnabled(value)),
      }))
      .filter(({ steps }) => steps.length);
  }

  private stepConfig(step: string) {
    const steps = this.checkoutConfig.value()?.steps_config ?? {};
    // Own keys only, or a step called 'constructor' would find what every object inherits.
    return Object.hasOwn(steps, step) ? steps[step] : undefined;
  }
}
