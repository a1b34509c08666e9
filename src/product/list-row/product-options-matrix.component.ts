import { ChangeDetectionStrategy, Component, OnInit, computed, input, output, signal } from '@angular/core';
import type { Identifier, Product, ProductOptionRecord } from '../../core/models/product';
import {
  ProductSizeDropdownContainerComponent,
  type SelectionChange,
} from './product-size-dropdown-container.component';

type Selectors = Readonly<Record<string, string>>;

interface ParsedOption {
  readonly option_id: Identifier | undefined;
  readonly units: Selectors;
}

interface RichProperty {
  readonly type?: string;
  readonly dimensions?: string;
}

/** An option's measures by name. One that can't be read is left out, and the others can still be chosen. */
function selectorsOf({ rich_properties }: ProductOptionRecord): Selectors | undefined {
  const property = (rich_properties as readonly RichProperty[] | null | undefined)?.find(
    ({ type }) => type === 'selectors',
  );
  try {
    const measures: unknown = JSON.parse(property?.dimensions ?? 'null');
    if (typeof measures !== 'object' || measures === null) return undefined;
    return Object.fromEntries(Object.entries(measures).map(([name, value]) => [name, String(value ?? '')]));
  } catch {
    return undefined;
  }
}

const fits = ({ units }: ParsedOption, chosen: Selectors, except?: string): boolean =>
  Object.entries(chosen).every(([name, value]) => name === except || units[name] === value);

const valuesOf = (options: readonly ParsedOption[], name: string): string[] => [
  ...new Set(options.flatMap(({ units }) => units[name] || [])),
];

/** Finds the option of a product that is chosen by its measures, one drop-down for each. */
@Component({
  selector: 'qz-product-options-matrix',
  imports: [ProductSizeDropdownContainerComponent],
  template: `<div class="qz-title">Select Size: {{ parsedProductOptions().length }} Options</div>
    <div class="qz-selectors">
      @for (selector of selectors(); track selector) {
        <qz-product-size-dropdown-container
          [selector]="selector"
          [allOptions]="allSelectors()[selector] ?? []"
          [enabledSelectors]="enabledSelectors()[selector] ?? []"
          [selectedOption]="selectedSelectors()[selector]"
          (selectionChange)="handleSelectionChange($event)"
        />
      }
    </div>`,
  styles: `
    :host {
      display: block;
      color: var(--qz-ink);
      font-family: var(--qz-font);
    }
    .qz-title {
      margin-bottom: var(--qz-space-2);
      font-size: var(--qz-text-1);
      font-weight: var(--qz-weight-strong);
    }
    .qz-selectors {
      display: flex;
      flex-wrap: wrap;
      gap: var(--qz-space-2);
    }
    .qz-selectors > * {
      flex: 1 1 calc(9 * var(--qz-rem));
      max-width: calc(16 * var(--qz-rem));
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductOptionsMatrixComponent implements OnInit {
  readonly product = input<Product>();
  /** True while the choice does not come down to one option, so that a single option's size would mislead. */
  readonly displayOptionSize = output<boolean>();

  readonly parsedProductOptions = computed<readonly ParsedOption[]>(() =>
    (this.product()?.merchantOptions ?? []).flatMap((option) => {
      const units = selectorsOf(option);
      return units ? { option_id: option.option_id, units } : [];
    }),
  );
  protected readonly selectors = computed(() => Object.keys(this.parsedProductOptions()[0]?.units ?? {}).sort());
  readonly allSelectors = computed(() => this.valuesAmong(() => this.parsedProductOptions()));
  readonly selectedSelectors = signal<Selectors>({});

  /**
   * What can be chosen next: for each measure the values that go with the choices for all others. So a choice can be
   * changed without taking it back first.
   */
  readonly enabledSelectors = computed(() =>
    this.valuesAmong((name) =>
      this.parsedProductOptions().filter((option) => fits(option, this.selectedSelectors(), name)),
    ),
  );

  ngOnInit(): void {
    this.displayOptionSize.emit(true);
  }

  handleSelectionChange({ selector, value }: SelectionChange): void {
    const chosen = this.choiceFrom({ ...this.selectedSelectors(), [selector]: value });
    const matches = this.parsedProductOptions().filter((option) => fits(option, chosen));
    const [match] = matches;
    const isFound = Boolean(value && match && matches.length === 1);
    this.selectedSelectors.set(isFound ? this.choiceFrom(match!.units) : chosen);
    if (isFound) this.product()?.loadProductOption(match!.option_id);
    this.displayOptionSize.emit(!isFound);
  }

  /** The values that there are drop-downs for. */
  private choiceFrom(values: Selectors): Selectors {
    return Object.fromEntries(this.selectors().flatMap((name) => (values[name] ? [[name, values[name]]] : [])));
  }

  private valuesAmong(options: (name: string) => readonly ParsedOption[]): Readonly<Record<string, readonly string[]>> {
    return Object.fromEntries(this.selectors().map((name) => [name, valuesOf(options(name), name)]));
  }
}
