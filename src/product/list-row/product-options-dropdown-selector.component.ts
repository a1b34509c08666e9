/*
 * Opens a list of a product's options, moves the focus through it by keyboard, and loads the
 * chosen one into the product. `showingOptions` holds whether the list is open. The current place
 * is not stored but read from the focused element, so opening must put the focus on an entry and
 * closing must give it back to the box.
 */
import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  Injector,
  afterNextRender,
  computed,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { faChevronDown } from '@fortawesome/free-solid-svg-icons/faChevronDown';
import { ClickOutsideDirective } from '../../kit/display/click-outside.directive';
import { IconComponent } from '../../core/display/icon.component';
import { StopEventDirective } from '../../kit/display/stop-event.directive';
import type { Product, ProductOptionRecord } from '../../core/models/product';
import { ProductOptionDropdownItemComponent } from './product-option-dropdown-item.component';

/** Where each key leads from a place in a list of the given length. */
const MOVES: Readonly<Record<string, (place: number, length: number) => number>> = {
  // A place of -1 means that no entry has the focus; both arrows then lead to 0. In an empty list
  // the result is -1, for which `onKey` finds no entry to focus.
  ArrowDown: (place, length) => Math.min(place + 1, length - 1),
  ArrowUp: (place) => Math.max(place - 1, 0),
  Home: () => 0,
  End: (_, length) => length - 1,
};

/** Chooses the option of a product. The product itself changes, and whatever shows it follows. */
@Component({
  selector: 'qz-product-options-dropdown-selector',
  imports: [ClickOutsideDirective, IconComponent, ProductOptionDropdownItemComponent, StopEventDirective],
  templateUrl: './product-options-dropdown-selector.component.html',
  styleUrl: './product-options-dropdown-selector.component.css',
  host: { '(keydown)': 'onKey($event)' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductOptionsDropdownSelectorComponent {
  readonly product = input<Product>();

  /** Those that have a price: nobody can buy the others, and the row has no place for the choice beside one of them. */
  readonly productOptions = computed(() => (this.product()?.merchantOptions ?? []).filter(({ price }) => price));
  /**
   * A single priced option leaves nothing to choose, so the list stays shut.
   */
  readonly canExpandOptions = computed(() => this.productOptions().length > 1);
  readonly showingOptions = signal(false);

  protected readonly chevron = faChevronDown;
  private readonly injector = inject(Injector);
  private readonly box = viewChild.required<ElementRef<HTMLElement>>('box');
  private readonly list = viewChild<ElementRef<HTMLElement>>('list');

  onCurrentOptionClick(): void {
    if (!this.canExpandOptions()) return;
    this.showingOptions.set(true);
    // The entries exist only once the changed signal has been rendered, so focusing has to wait.
    // The injector is passed because an event handler runs outside an injection context.
    afterNextRender(
      { write: () => this.entries.find(({ ariaSelected }) => ariaSelected === 'true')?.focus() },
      { injector: this.injector },
    );
  }

  onOptionSelected(option: ProductOptionRecord): void {
    this.product()?.loadProductOption(option.option_id);
    this.close();
  }

  /**
   * The focus returns to the box, since it would otherwise be lost along with the entry that held
   * it.
   */
  protected close(): void {
    this.showingOptions.set(false);
    this.box().nativeElement.focus({ preventScroll: true });
  }

  protected onKey(event: KeyboardEvent): void {
    const move = MOVES[event.key];
    if (!this.showingOptions()) {
      if (event.key !== 'ArrowDown' && event.key !== 'ArrowUp') return;
      this.onCurrentOptionClick();
    } else if (event.key === 'Escape' || event.key === 'Tab') {
      this.close();
      // Tab keeps its default action, so the browser goes on from the box, which `close` has just
      // focused, to the next element.
      if (event.key === 'Tab') return;
    } else if (move) {
      const entries = this.entries;
      entries[move(entries.indexOf(document.activeElement as HTMLElement), entries.length)]?.focus();
    } else return;
    // Reached only by keys that were handled here: the page does not scroll on an arrow, and
    // handlers further up do not see the key.
    event.preventDefault();
    event.stopPropagation();
  }

  /**
   * Read afresh on each use, in document order, which the moves rely on.
   */
  private get entries(): HTMLElement[] {
    return Array.from(this.list()?.nativeElement.querySelectorAll<HTMLElement>('[role=option]') ?? []);
  }
}
