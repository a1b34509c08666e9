/*
 * Loads a store's header categories whenever `merchantId` changes and shows them as a menu in
 * which one category at most is open. Opening and closing are reported to the host through two
 * outputs. A choice closes the menu and then hands the host the query to search with, together
 * with the steps that led to it.
 */
import { ChangeDetectionStrategy, Component, computed, effect, inject, input, output, signal } from '@angular/core';
import { faChevronDown } from '@fortawesome/free-solid-svg-icons/faChevronDown';
import { IconComponent } from '../../core/display/icon.component';
import type { Identifier } from '../../core/models/product';
import type { HeaderCategory } from '../../core/rest/answers/content-answers';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { BeautifyKeyPipe } from '../../kit/display/beautify-key.pipe';
import { ClickOutsideDirective } from '../../kit/display/click-outside.directive';
import { StopEventDirective } from '../../kit/display/stop-event.directive';
import { latestLoad } from '../../kit/state/latest-load';
import { restPath } from '../../shared/rest-path';

interface CategoryQuery {
  readonly views?: readonly string[];
  readonly basic_category?: readonly string[];
}

/** What to search for, and the way that led there. */
export interface CategoryChoice {
  readonly merchant_id?: Identifier;
  readonly query: CategoryQuery;
  /**
   * Runs from the category to the basic category, if one was chosen. The last step's query is the
   * same as `query`.
   */
  readonly query_path: readonly { readonly title: string; readonly query: CategoryQuery }[];
}

/** A longer menu stands in several columns. */
const LONGEST_COLUMN = 9;
/** It leads to the page that the menu stands on. */
const OWN_PAGE = 'explore';

/** The menu of a store's categories. Its host shows the products of what is chosen. */
@Component({
  selector: 'qz-categories-browser',
  imports: [BeautifyKeyPipe, ClickOutsideDirective, IconComponent, StopEventDirective],
  templateUrl: './categories-browser.component.html',
  styleUrl: './categories-browser.component.css',
  host: { role: 'navigation', 'aria-label': 'Categories', '(keydown.escape)': 'closeAllCategories()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CategoriesBrowserComponent {
  readonly merchantId = input<Identifier>();
  readonly onSubMenuOpen = output();
  readonly onSubMenuClose = output();
  readonly onMenuItemClick = output<CategoryChoice>();

  private readonly load = latestLoad<readonly HeaderCategory[]>();
  /**
   * Empty until the first answer is there.
   */
  protected readonly categories = computed(() => this.load.value()?.filter(({ title }) => title !== OWN_PAGE) ?? []);
  protected readonly open = signal<HeaderCategory | undefined>(undefined);
  protected readonly icon = faChevronDown;

  constructor() {
    const network = inject(VornNetService);
    // Reading `merchantId` in here makes the effect run again for another store; without an id
    // nothing is requested.
    effect(() => {
      const store = this.merchantId();
      if (!store) return;
      const path = restPath`merchants/${store}/web_header_categories.json`;
      void this.load.run(() => network.getJSON<readonly HeaderCategory[]>(path));
    });
  }

  /**
   * Nine names still fit one column and ten do not; a category without names counts as 0.
   */
  protected longSubMenu({ basic_categories: names }: HeaderCategory): boolean {
    return (names?.length ?? 0) > LONGEST_COLUMN;
  }

  /**
   * Closing comes first, since it clears `open`. The host therefore hears a close before every
   * open, even when no menu was open.
   */
  protected openCategory(category: HeaderCategory): void {
    this.closeAllCategories();
    this.open.set(category);
    this.onSubMenuOpen.emit();
  }

  /**
   * Emits even if nothing was open, so a host must not count on closes and opens coming in pairs.
   */
  protected closeAllCategories(): void {
    this.open.set(undefined);
    this.onSubMenuClose.emit();
  }

  protected choose({ title, views }: HeaderCategory, basicCategory?: string): void {
    // Choosing "rum & coke" under "spirits" gives two steps, and the query is `{ basic_category:
    // ['rum & coke'] }`. Without a basic category the only step is the category with its views, so
    // the path is never empty and its last step exists.
    const path = [
      { title, query: { views: views ?? undefined } },
      ...(basicCategory ? [basicPart(basicCategory)] : []),
    ];
    this.closeAllCategories();
    this.onMenuItemClick.emit({
      merchant_id: this.merchantId(),
      query: path.at(-1)!.query,
      query_path: path,
    });
  }

  /**
   * Only the first view goes into the address, and a category without views gets none. The
   * parameters are encoded: "rum & coke" becomes `rum+%26+coke`.
   */
  protected getUrl({ views }: HeaderCategory, basicCategory: string): string | undefined {
    const [view] = views ?? [];
    return view && `?${new URLSearchParams({ category: view, 'basic-category': basicCategory })}`;
  }
}

const basicPart = (name: string) => ({ title: name, query: { basic_category: [name] } });
