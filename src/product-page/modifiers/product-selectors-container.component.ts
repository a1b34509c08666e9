import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import type { ProductModifier } from '../../core/models/product';
import { recordFrom } from '../../kit/state/record-input';
import { SingleSelectorComponent } from './single-selector.component';

/** The modifiers of which the customer takes one of each group. */
@Component({
  selector: 'qz-product-selectors-container',
  imports: [SingleSelectorComponent],
  template: `@if (groups().length) {
    <div class="qz-primary-alt-color">Select options *</div>
    @for (group of groups(); track group.id) {
      <qz-single-selector
        [title]="group.modifiers[0]!.selector_title"
        [options]="group.modifiers"
        [selectedModifiers]="selected() ?? []"
        [selectorId]="group.id"
        (optionSelected)="optionSelectedCallback.emit($event)"
      />
    }
  }`,
  styles: `
    :host {
      display: grid;
      gap: var(--qz-space-2);
      color: var(--qz-ink);
      font-family: var(--qz-font);
    }
    div {
      font-size: var(--qz-text-1);
      font-weight: var(--qz-weight-strong);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductSelectorsContainerComponent {
  static readonly needs = ['modifiers'] as const;

  /** The modifiers to choose from; those of one group share their `selector_id`. */
  readonly modifiers = input<readonly ProductModifier[] | string | null>();
  /** What is chosen now. */
  readonly selectedModifiers = input<readonly ProductModifier[] | string | null>();
  /** The customer has chosen this modifier. */
  readonly optionSelectedCallback = output<ProductModifier>();

  private readonly offered = recordFrom(this.modifiers);
  protected readonly selected = recordFrom(this.selectedModifiers);

  /** By their ids as texts, so that 10 comes before 9. */
  protected readonly groups = computed(() => {
    const groups = new Map<string, ProductModifier[]>();
    for (const modifier of this.offered() ?? []) {
      const id = String(modifier.selector_id);
      groups.set(id, [...(groups.get(id) ?? []), modifier]);
    }
    return Array.from(groups, ([id, modifiers]) => ({ id, modifiers })).sort((one, other) =>
      one.id < other.id ? -1 : 1,
    );
  });
}
