/*
 * Draws one paragraph for each entry of `toasts()`, tracked by the entry itself, so a replaced
 * entry gets a new paragraph.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ToastService } from './toast.service';

@Component({
  selector: 'qz-toasts',
  template: `@for (toast of service.toasts(); track toast) {
    <p>{{ toast.message }}</p>
  }`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ToastsComponent {
  protected readonly service = inject(ToastService);
}
