/*
 * Turns one property into a line of links to a product search, or of anchors without an address.
 * The raw value is split into single values first, and the template then sets commas or line
 * breaks between them. Only the shown text is beautified: the search and the aria-label get each
 * value as it came out of the split.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, computed, input } from '@angular/core';
import { BeautifyKeyPipe } from '../../kit/display/beautify-key.pipe';
import { TooltipDirective } from '../../kit/display/tooltip.directive';
import { PageNavigationDirective } from '../../kit/navigation/page-navigation.directive';
import { type PropertyValue, fixAdditionalProperty } from './property-groups';

/**
 * Changes the tooltip alone; the search still gets "content" as the property name.
 */
const prepareKey = (key: string) => (key === 'content' ? 'alcoholic content' : key);

/** Nobody looks for other products with the same code. */
const shouldDisableProperty = (key: string) => key === 'sku' || key === 'upc';

/** The values of one property. */
@Component({
  selector: 'qz-property-line',
  imports: [BeautifyKeyPipe, PageNavigationDirective, TooltipDirective],
  template: `<span qzTooltipSide="right" [qzTooltip]="tooltipKey() | beautifyKey">
    @for (value of values(); track $index) {
      @if (key() === 'sku') {
        SKU #
      }
      @if (inert()) {
        <a class="disabled-property" [attr.aria-label]="value">{{ value | beautifyKey }}</a>
      } @else {
        <a
          qzPageNavigation="PRODUCT_SEARCH"
          [qzPageNavigationParams]="{ propertyName: key(), propertyValue: value }"
          [attr.aria-label]="value"
          >{{ value | beautifyKey }}</a
        >
      }
      @if (!$last) {
        @if (vertical()) {
          <br />
        } @else {
          <span class="qz-separator">, </span>
        }
      }
    }
  </span>`,
  styleUrl: './property-line.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PropertyLineComponent {
  readonly key = input.required<string>();
  readonly value = input<PropertyValue>();
  readonly vertical = input(false, { transform: booleanAttribute });
  readonly preventRedirections = input(false, { transform: booleanAttribute });

  /**
   * "red_cherry, thyme" gives two values; a missing one or "N/A" gives none and leaves the line
   * empty. The loop tracks them by index, so equal values do not clash.
   */
  protected readonly values = computed(() => fixAdditionalProperty(this.value()));
  protected readonly tooltipKey = computed(() => prepareKey(this.key()));
  /**
   * Either reason is enough: a sku stays inert even where links are switched on.
   */
  protected readonly inert = computed(() => this.preventRedirections() || shouldDisableProperty(this.key()));
}
