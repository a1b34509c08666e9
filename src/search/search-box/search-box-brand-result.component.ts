/*
 * Renders a brand suggestion from the `params.brand` of its row: logo, name, description and
 * product count. Logo, description and count appear only if the brand has them, and a count of 0
 * is left out like a missing one.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { HighlightComponent } from '../../kit/display/highlight.component';
import type { KeywordRow } from './search-preview';

/** A brand that the store carries, with how many of its products. */
@Component({
  selector: 'qz-search-box-brand-result',
  imports: [HighlightComponent],
  template: `@let current = brand();
    <span class="qz-media">
      @if (current.logo_image_url) {
        <img class="qz-logo" alt="Brand logo" [src]="current.logo_image_url" />
      }
    </span>
    <span class="qz-texts">
      <span class="qz-caption">Brand</span>
      <span class="qz-name"><qz-highlight [text]="current.name" [phrase]="marked()" /></span>
      @if (current.description) {
        <span class="qz-description">{{ current.description }}</span>
      }
    </span>
    @if (current.number_of_products_for_merchant; as count) {
      @let products = count + (count === 1 ? ' product' : ' products');
      <b
        class="qz-count"
        role="note"
        tabindex="-1"
        [id]="detailsId()"
        [attr.aria-label]="current.name + ' has ' + products"
        >{{ products }}</b
      >
    }`,
  styleUrl: './search-row.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SearchBoxBrandResultComponent {
  readonly result = input<KeywordRow>();
  /**
   * Becomes the id of the product count, so without a count no element carries it.
   */
  readonly detailsId = input<string>();
  /** Typed words that stand out in the name. */
  readonly marked = input<string>();

  /**
   * Falls back to an empty object, so the template can read its fields while the row is unset or
   * has no brand.
   */
  protected readonly brand = computed(() => this.result()?.params?.brand ?? {});
}
