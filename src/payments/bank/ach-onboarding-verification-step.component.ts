import { ChangeDetectionStrategy, Component } from '@angular/core';

/** Stacks whatever a verification shows. */
@Component({
  selector: 'qz-ach-onboarding-verification-step',
  template: '<ng-content />',
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: var(--qz-space-3);
      max-width: 640px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AchOnboardingVerificationStepComponent {}
