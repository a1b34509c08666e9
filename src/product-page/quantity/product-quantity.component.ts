import { ChangeDetectionStrategy, Component, computed, input, linkedSignal, output, signal } from '@angular/core';
import { faCaretDown } from '@fortawesome/free-solid-svg-icons/faCaretDown';
import { IconComponent } from '../../core/display/icon.component';
import { NamedByDirective } from '../../kit/display/named-by.directive';
import { StopEventDirective } from '../../kit/display/stop-event.directive';
import { cartRefusals } from '../../kit/state/cart-refusals';
import { type ProductInput, productModel } from '../../product';

const MOST_OFFERED = 30;

/** The quantity of one line, with a list to choose another from. The page around it changes the cart. */
@Component({
  selector: 'qz-product-quantity',
  imports: [IconComponent, NamedByDirective, StopEventDirective],
  templateUrl: './product-quantity.component.html',
  styleUrl: './product-quantity.component.css',
  host: { '(keydown.escape)': 'showOptions() && _optionSelected(currentQuantity())' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductQuantityComponent {
  static readonly needs = ['product'] as const;

  /** The product of the line, with its chosen size or pack. */
  readonly product = input<ProductInput>();
  /** The quantity to show. */
  readonly quantity = input<number | null>(1);
  /** A further style class; "product-page" is the look of the product's page. */
  readonly styleGuide = input<string | null>();
  /** Called when the customer opens or closes the list. */
  readonly onCurrentOptionClicked = input<(() => void) | null>();
  /** Called with the product and the quantity that the customer has chosen. */
  readonly onOptionSelected = input<((product: ProductInput, quantity: number) => void) | null>();
  /** The customer has opened or closed the list. */
  readonly currentOptionClicked = output();
  /** The customer has chosen this quantity. */
  readonly optionSelected = output<number>();

  protected readonly caret = faCaretDown;
  protected readonly showOptions = signal(false);
  private readonly model = productModel(this.product);
  private readonly refusals = cartRefusals();
  private readonly chosen = linkedSignal(() => {
    this.refusals();
    return this.quantity();
  });
  private readonly stock = computed(() => this.model()?.option?.quantity ?? 0);

  readonly currentQuantity = computed(() => this.chosen() || (this.model()?.quantity ?? 0));
  readonly canExpandOptions = computed(() => this.stock() > 1);
  readonly getAvailableQuantity = computed(() =>
    Array.from({ length: Math.max(0, Math.min(this.stock(), MOST_OFFERED)) }, (_, place) => place + 1),
  );

  _currentOptionClicked(): void {
    if (!this.canExpandOptions()) return;
    this.showOptions.update((isOpen) => !isOpen);
    this.onCurrentOptionClicked()?.();
    this.currentOptionClicked.emit();
  }

  _optionSelected(quantity: number): void {
    this.chosen.set(quantity);
    this.showOptions.set(false);
    this.onOptionSelected()?.(this.product(), quantity);
    this.optionSelected.emit(quantity);
  }
}
