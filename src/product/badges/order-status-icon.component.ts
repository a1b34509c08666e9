import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/** Where an ordered quantity stands, as a coloured icon. */
@Component({
  selector: 'qz-order-status-icon',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OrderStatusIconComponent {
  readonly status = input<string | null>();
}
