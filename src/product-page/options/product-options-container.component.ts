import {
  ChangeDetectionStrategy,
  Component,
  ViewEncapsulation,
  booleanAttribute,
  computed,
  input,
  linkedSignal,
  output,
  signal,
} from '@angular/core';
import type { ProductOptionRecord } from '../../core/models/product';
import { NamedByDirective } from '../../kit/display/named-by.directive';
import { recordFrom } from '../../kit/state/record-input';
import { type ProductInput, productModel } from '../../product';
import { ProductInCartReflectionComponent } from './product-in-cart-reflection.component';
import { ProductOptionLabelComponent } from './product-option-label.component';
import { ProductOptionsSelectorComponent } from './product-options-selector.component';

/** Says which option of a product is chosen, and offers the others. */
@Component({
  selector: 'qz-product-options-container',
  imports: [
    NamedByDirective,
    ProductInCartReflectionComponent,
    ProductOptionLabelComponent,
    ProductOptionsSelectorComponent,
  ],
  templateUrl: './product-options-container.component.html',
  styleUrl: './product-options-container.component.css',
  host: { class: 'qz-element product-options-root-container', 'data-hook': 'product-options-container' },
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductOptionsContainerComponent {
  static readonly needs = ['options'] as const;

  /** The product whose options are offered. */
  readonly product = input<ProductInput>();
  /** The sizes and packs to choose from. */
  readonly options = input<readonly ProductOptionRecord[] | string | null>();
  /** The size or pack that is chosen now. */
  readonly selectedOption = input<ProductOptionRecord | string | null>();
  /** Leaves out the size where there is nothing to choose. */
  readonly hideSingleOption = input(false, { transform: booleanAttribute });
  /** Called with the option that the customer has chosen. */
  readonly optionSelectedCallback = input<((option: ProductOptionRecord) => void) | null>();
  /** The customer has chosen this option. */
  readonly optionSelected = output<ProductOptionRecord>();

  protected readonly model = productModel(this.product);
  private readonly givenOption = recordFrom(this.selectedOption);
  private readonly givenOptions = recordFrom(this.options);

  protected readonly chosen = linkedSignal(() => this.givenOption() ?? {});
  protected readonly isExpanded = signal(true);
  protected readonly offered = computed(() => this.givenOptions() ?? []);
  /** Products that are chosen by their measures have drop-downs in its place. */
  protected readonly isListWanted = computed(() => this.offered().length > 1 && !this.model()?.isMatrixStyle);
  protected readonly hasChoice = computed(() => Object.keys(this.chosen()).length > 0);

  protected toggle(): void {
    this.isExpanded.update((isExpanded) => !isExpanded);
  }

  protected choose(option: ProductOptionRecord): void {
    this.chosen.set(option);
    this.optionSelectedCallback()?.(option);
    this.optionSelected.emit(option);
  }
}
