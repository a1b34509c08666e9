import { ChangeDetectionStrategy, Component, afterNextRender, inject, signal } from '@angular/core';
import { ToastComponent } from './toast.component';
import { ToastService } from './toast.service';

/** Screen readers announce what is added to a region that they know already. */
const REGION_KNOWN_MS = 100;

/** The messages at the bottom of the screen, above everything else. */
@Component({
  selector: 'qz-toasts',
  imports: [ToastComponent],
  template: `@if (known()) {
    @for (toast of service.toasts(); track toast) {
      <qz-toast [toast]="toast" />
    }
  }`,
  styles: `
    :host {
      position: fixed;
      z-index: 1000000002;
      right: 0;
      bottom: 0;
      left: 0;
      display: flex;
      flex-direction: column;
      align-items: center;
      gap: var(--qz-space-2);
      padding: var(--qz-space-4);
      pointer-events: none;
    }
  `,
  host: { role: 'status', 'aria-live': 'polite', 'aria-atomic': 'false' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ToastsComponent {
  protected readonly service = inject(ToastService);
  protected readonly known = signal(false);

  constructor() {
    afterNextRender(() => setTimeout(() => this.known.set(true), REGION_KNOWN_MS));
  }
}
