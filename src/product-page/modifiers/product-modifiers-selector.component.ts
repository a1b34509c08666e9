import { ChangeDetectionStrategy, Component, computed, input, output, signal } from '@angular/core';
import type { ModifierInput, ProductModifier } from '../../core/models/product';
import { sameId } from '../../core/models/same-id';
import { MoneyPipe } from '../../kit/display/money.pipe';
import { NamedByDirective } from '../../kit/display/named-by.directive';
import { recordFrom } from '../../kit/state/record-input';
import { type ProductInput, productModel } from '../../product';
import { ProductSelectorsContainerComponent } from './product-selectors-container.component';

const SHOWN_AT_FIRST = 3;

/**
 * What can be done to an option for a fee, such as wrapping or engraving.
 *
 * It reports each change as a new list and keeps none itself: what its host gives back is what shows as chosen.
 */
@Component({
  selector: 'qz-product-modifiers-selector',
  imports: [MoneyPipe, NamedByDirective, ProductSelectorsContainerComponent],
  templateUrl: './product-modifiers-selector.component.html',
  styleUrl: './product-modifiers-selector.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductModifiersSelectorComponent {
  static readonly needs = ['product'] as const;

  /** The product whose chosen size or pack is modified. */
  readonly product = input<ProductInput>();
  /** What is chosen now. */
  readonly selectedModifiers = input<readonly ProductModifier[] | string | null>();
  /** The customer has changed his choice to this list. */
  readonly modifierSelectedCallback = output<readonly ProductModifier[]>();

  private readonly model = productModel(this.product);
  private readonly given = recordFrom(this.selectedModifiers);
  protected readonly selected = computed(() => this.given() ?? []);
  protected readonly grouped = computed(() => this.model()?.productModifiersWithSelectors ?? []);
  protected readonly single = computed(() => this.model()?.productModifiersWithoutSelectors ?? []);

  protected readonly showsAll = signal(false);
  protected readonly hasMore = computed(() => this.single().length > SHOWN_AT_FIRST);
  protected readonly shown = computed(() => (this.showsAll() ? this.single() : this.single().slice(0, SHOWN_AT_FIRST)));

  protected isSelected({ id }: ProductModifier): boolean {
    return this.selected().some((chosen) => sameId(chosen.id, id));
  }

  protected toggle(modifier: ProductModifier): void {
    const others = this.selected().filter(({ id }) => !sameId(id, modifier.id));
    this.modifierSelectedCallback.emit(this.isSelected(modifier) ? others : [...others, modifier]);
  }

  protected chooseInGroup(modifier: ProductModifier): void {
    const others = this.selected().filter(({ selector_id }) => !sameId(selector_id, modifier.selector_id));
    this.modifierSelectedCallback.emit([...others, modifier]);
  }

  /** Each letter counts at once, so that the cart gets the whole text however the shopper leaves the field. */
  protected type(modifier: ProductModifier, field: ModifierInput, value: string): void {
    const inputs = modifier.modifier_inputs?.map((other) => (other === field ? { ...other, value } : other));
    this.modifierSelectedCallback.emit(
      this.selected().map((other) => (other === modifier ? { ...modifier, modifier_inputs: inputs } : other)),
    );
  }
}
