import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';

/** A quantity between minus and plus. It reports the wanted quantity; its host applies it. */
@Component({
  selector: 'qz-quantity-controller',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class QuantityControllerComponent {
  readonly availableQuantity = input<number | null>();
  readonly currentQuantity = input<number | null>();
  readonly minQuantity = input(1);
  readonly fromStorage = input(false);
  readonly maxQuantityInUom = input<number | null>();
  readonly disabled = input(false);
  readonly inputDisabled = input(false);
  readonly productQuantityInCart = input<number | null>();
  readonly stockUnitName = input<string | null>('');
  readonly quantityMultiplier = input<number | null>(1);
  readonly updateCurrentQuantityLocally = input(false);
  readonly colorScheme = input<string | null>('');
  readonly quantityChanged = output<number>();
}
