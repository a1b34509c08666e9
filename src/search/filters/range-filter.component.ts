import {
  ChangeDetectionStrategy,
  Component,
  booleanAttribute,
  computed,
  input,
  linkedSignal,
  output,
} from '@angular/core';
import { recordFrom } from '../../kit/state/record-input';
import { leavePage } from '../../shared/leave-page';
import { PageAddress } from '../../shared/page-address';
import { priceRangeUrl } from './filter-address';
import type { PriceBound } from '../../core/rest/answers/catalogue-answers';
import type { PriceChoice, ProductQuery } from './filter-records';

/** Two fields for a range of prices, and what applies it: a link, or a button that reports it. */
@Component({
  selector: 'qz-range-filter',
  templateUrl: './range-filter.component.html',
  styleUrl: './range-filter.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RangeFilterComponent {
  static readonly needs = ['limits'] as const;

  /** The lower and the upper bound of the prices that there are. */
  readonly limits = input<readonly PriceBound[] | string | null>();
  /** Names the fields and the button in their `data-hook` attributes. */
  readonly name = input('');
  /** True: a button reports the range. False: a link opens the page's address with it. */
  readonly mobile = input(false, { transform: booleanAttribute });
  /** The query that holds the current range, where that is not the page's address. */
  readonly query = input<ProductQuery>();
  /** The customer has applied this range. */
  readonly notifyFilterSelected = output<PriceChoice>();

  private readonly bounds = recordFrom(this.limits);
  readonly min = computed(() => this.bounds()?.[0]);
  readonly max = computed(() => this.bounds()?.[1]);

  /** What the fields start with. What is typed afterwards is not written back: that would disturb the typing. */
  protected readonly firstMinimum = computed(() => this.current(this.min()) || 0);
  protected readonly firstMaximum = computed(() => this.current(this.max()) || Math.ceil(this.max()?.value ?? 0));

  readonly minimum = linkedSignal<number | null>(this.firstMinimum);
  readonly maximum = linkedSignal<number | null>(this.firstMaximum);

  /** "50 to 20" means the prices between them, too. */
  private readonly range = computed<readonly [minimum: number | null, maximum: number | null]>(() => {
    const [minimum, maximum] = [this.minimum(), this.maximum()];
    return minimum && maximum && minimum > maximum ? [maximum, minimum] : [minimum, maximum];
  });

  readonly getPrinceRangeUrl = computed(() => {
    const [lower, upper] = [this.min(), this.max()];
    const [minimum, maximum] = this.range();
    if (!lower || !upper) return undefined;
    return priceRangeUrl([
      [lower, minimum],
      [upper, maximum],
    ]);
  });

  filterRange(): void {
    const [lower, upper] = [this.min(), this.max()];
    const [minimum, maximum] = this.range();
    if (!lower || !upper || minimum === null || maximum === null) return;
    this.notifyFilterSelected.emit({ query: { [lower.key]: String(minimum), [upper.key]: String(maximum) } });
  }

  /** The Enter key does what "Go" does. */
  protected apply(): void {
    if (this.mobile()) this.filterRange();
    else leavePage(this.getPrinceRangeUrl());
  }

  protected read(field: HTMLInputElement): number | null {
    return Number.isNaN(field.valueAsNumber) ? null : field.valueAsNumber;
  }

  private current(bound: PriceBound | undefined): number {
    if (!bound) return NaN;
    const query = this.query();
    return parseInt(String(query ? query[bound.key] : new PageAddress().getAll(bound.key).at(-1)), 10);
  }
}
