import { ChangeDetectionStrategy, Component } from '@angular/core';

/** Stands where a checkout will be, or its confirmation, and says what it waits for. */
@Component({
  selector: 'qz-checkout-wait',
  template: '<span class="qz-own-spinner"></span> <ng-content />',
  styles: `
    :host {
      display: grid;
      gap: var(--qz-space-3);
      justify-items: center;
      padding: var(--qz-space-7) 0;
      color: var(--qz-ink);
      font: var(--qz-weight) var(--qz-text-2) / var(--qz-line) var(--qz-font);
    }
    .qz-own-spinner {
      width: 40px;
      height: 40px;
      border: 3px solid var(--qz-line-color);
      border-top-color: var(--qz-alt-words, var(--qz-main-alt));
      border-radius: 50%;
      animation: turn 0.9s linear infinite;
    }
    @keyframes turn {
      to {
        transform: rotate(1turn);
      }
    }
  `,
  host: { role: 'status' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CheckoutWaitComponent {}
