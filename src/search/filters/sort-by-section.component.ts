/*
 * Offers the sort orders as links to the current address with another `order`, so choosing one is
 * a navigation and not an event. The current order is read from the address once, when the
 * component is created. Whether the list is open is held in one signal, which the button, the
 * arrow keys and Escape all act on. The arrow keys also move the focus, which has to wait until
 * the links are rendered.
 */
import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  Injector,
  afterNextRender,
  computed,
  inject,
  output,
  signal,
  viewChild,
  viewChildren,
} from '@angular/core';
import { faChevronDown } from '@fortawesome/free-solid-svg-icons/faChevronDown';
import { faXmark } from '@fortawesome/free-solid-svg-icons/faXmark';
import { ClickOutsideDirective } from '../../kit/display/click-outside.directive';
import { IconComponent } from '../../core/display/icon.component';
import { windowWidth } from '../../core/utilities/window-width';
import { NamedByDirective } from '../../kit/display/named-by.directive';
import { PageAddress } from '../../shared/page-address';
import { NARROW_WIDTH } from './filter-records';
import { SORT_OPTIONS } from './sort-options';

/** Lets a customer choose the order of the results: a drop-down, on narrow windows a plain list. */
@Component({
  selector: 'qz-sort-by-section',
  imports: [ClickOutsideDirective, IconComponent, NamedByDirective],
  templateUrl: './sort-by-section.component.html',
  styleUrl: './sort-by-section.component.css',
  host: {
    '(keydown.arrowdown)': 'walk($event, 1)',
    '(keydown.arrowup)': 'walk($event, -1)',
    '(keydown.escape)': 'close()',
  },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SortBySectionComponent {
  /** The close button of the narrow form. */
  readonly onSortClose = output<void>();

  readonly sortOptionsOpen = signal(false);
  readonly mobile = computed(() => windowWidth() <= NARROW_WIDTH);

  private readonly order = new PageAddress().get('order') ?? '';
  /**
   * Undefined when no option has the address's order. The arrow keys then open the list at the
   * first option.
   */
  readonly sortParam = SORT_OPTIONS.find(({ value }) => value === this.order);
  /**
   * The paging is dropped because a position in the old order means nothing in the new one.
   */
  protected readonly options = SORT_OPTIONS.map((option) => ({
    ...option,
    url: String(new PageAddress().set('order', option.value).dropPaging()),
  }));
  protected readonly cross = faXmark;
  protected readonly chevron = faChevronDown;
  private readonly button = viewChild<ElementRef<HTMLButtonElement>>('button');
  private readonly links = viewChildren<ElementRef<HTMLAnchorElement>>('link');
  private readonly injector = inject(Injector);

  showSortOptions(): void {
    this.sortOptionsOpen.update((open) => !open);
  }

  sortParamChanged(): void {
    this.showSortOptions();
  }

  /** It looks like a field to choose from, so arrow keys open it at the current order and walk through the others. */
  protected walk(event: Event, step: 1 | -1): void {
    event.preventDefault();
    const from = this.links().findIndex(({ nativeElement }) => nativeElement === event.target);
    // Outside the links, `from` is -1 and the walk starts at the current order. On the third link,
    // a step of 1 gives place 3, the fourth. The search uses SORT_OPTIONS because `options` holds
    // copies, which would never equal `sortParam`.
    const place = from < 0 ? SORT_OPTIONS.findIndex((option) => option === this.sortParam) : from + step;
    this.sortOptionsOpen.set(true);
    // Stepping up from the first link stays there, and stepping past the last finds no link and
    // leaves the focus alone.
    const write = () => this.links()[Math.max(place, 0)]?.nativeElement.focus();
    // A list that was closed has its links only after the next render. The injector is passed
    // because a key handler runs outside an injection context.
    afterNextRender({ write }, { injector: this.injector });
  }

  protected close(): void {
    // Escape on a closed list must not pull the focus to the button.
    if (!this.sortOptionsOpen()) return;
    this.sortOptionsOpen.set(false);
    this.button()?.nativeElement.focus();
  }
}
