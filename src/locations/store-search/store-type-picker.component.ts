/*
 * Turns ticks into a matcher of merchant types, and a matcher back into ticks. Both directions
 * read the table TYPES. A click changes the ticks first and then writes the model, which in turn
 * makes the linked signal derive the ticks anew. The two conversions must therefore undo each
 * other, or a tick would vanish right after the click.
 */
import { ChangeDetectionStrategy, Component, linkedSignal, model } from '@angular/core';
import { faHouse } from '@fortawesome/free-solid-svg-icons/faHouse';
import { faMartiniGlass } from '@fortawesome/free-solid-svg-icons/faMartiniGlass';
import { IconComponent } from '../../core/display/icon.component';

/** Kinds of store to narrow a list to. */
export interface StoreMatcher {
  /**
   * Empty when only "Buy Now" is ticked, since that row is matched by `integrated` alone.
   */
  readonly merchant_type?: readonly string[];
  /** Only stores that sell online. */
  readonly integrated?: boolean;
}

/**
 * The order here is that of the checkboxes and of the kinds in a matcher. Empty `kinds` mark a row
 * that is decided by `integrated`.
 */
const TYPES = [
  { key: 'buy_now', name: 'Buy Now', icon: faHouse, kinds: [], integrated: true },
  { key: 'local_store', name: 'Local Stores', icon: faHouse, kinds: ['Beer, Wine, and Liquor Stores'] },
  {
    key: 'bar',
    name: 'Local Bars',
    icon: faMartiniGlass,
    kinds: ['Drinking Places (Alcoholic Beverages)', 'Restaurants and Other Eating Places'],
  },
] as const satisfies readonly { readonly kinds: readonly string[]; readonly [more: string]: unknown }[];
type TypeKey = (typeof TYPES)[number]['key'];

/**
 * A row is ticked only if all its kinds are wanted: restaurants without drinking places leave
 * "Local Bars" unticked.
 */
const reflectSelection = ({ merchant_type: wanted = [], integrated }: StoreMatcher): readonly TypeKey[] =>
  TYPES.filter((type) =>
    type.kinds.length ? type.kinds.every((kind) => wanted.includes(kind)) : integrated === true,
  ).map(({ key }) => key);

const matcherOf = (selected: readonly TypeKey[]): StoreMatcher => {
  if (!selected.length) return {};
  // Filtering the table, not the ticks, keeps the result the same whatever the order of clicks:
  // bars, then shops, still lists the liquor stores first.
  const types = TYPES.filter(({ key }) => selected.includes(key));
  return {
    merchant_type: types.flatMap(({ kinds }) => [...kinds]),
    ...(selected.includes('buy_now') && { integrated: true }),
  };
};

/** Narrows the stores of a picker to those that sell online, shops or bars. */
@Component({
  selector: 'qz-store-type-picker',
  imports: [IconComponent],
  template: `
    @for (type of types; track type.key) {
      <label>
        <input type="checkbox" [checked]="selected().includes(type.key)" (change)="selectionChanged(type.key)" />
        <qz-icon [icon]="type.icon" [class.qz-primary-alt-color]="type.key === 'buy_now'" />
        {{ type.name }}
      </label>
    }
  `,
  styles: `
    :host {
      display: flex;
      overflow-x: auto;
      margin-top: var(--qz-space-2);
      border-radius: var(--qz-radius-2);
      background: var(--qz-surface);
    }
    label {
      display: flex;
      flex: 1 0 auto;
      gap: var(--qz-space-1);
      align-items: center;
      justify-content: center;
      min-height: 40px;
      padding: 0 var(--qz-space-2);
      white-space: nowrap;
      cursor: pointer;
    }
    label + label {
      border-left: 2px solid var(--qz-line-color);
    }
    input {
      margin: 0;
      accent-color: var(--qz-main-alt);
    }
  `,
  host: { role: 'group', 'aria-label': 'Kinds of store' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StoreTypePickerComponent {
  readonly storeTypeMatcher = model<StoreMatcher>();

  protected readonly types = TYPES;
  /** A matcher of somebody else shows as ticks, too. */
  protected readonly selected = linkedSignal<StoreMatcher | undefined, readonly TypeKey[]>({
    source: this.storeTypeMatcher,
    // An undefined matcher keeps the ticks as they were, while an empty one is truthy and clears
    // them.
    computation: (matcher, before) => (matcher ? reflectSelection(matcher) : (before?.value ?? [])),
  });

  protected selectionChanged(key: TypeKey): void {
    this.selected.update((keys) => (keys.includes(key) ? keys.filter((other) => other !== key) : [...keys, key]));
    // Has to follow the update, because the matcher is made from the new ticks.
    this.storeTypeMatcher.set(matcherOf(this.selected()));
  }
}
