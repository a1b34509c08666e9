import { ChangeDetectionStrategy, Component, booleanAttribute, computed, input } from '@angular/core';
import { BeautifyKeyPipe } from '../../kit/display/beautify-key.pipe';
import { TooltipDirective } from '../../kit/display/tooltip.directive';
import { recordFrom } from '../../kit/state/record-input';
import { assetAddress } from '../../shared/assets';
import { PropertyLineComponent } from './property-line.component';
import {
  type ProductProperties,
  type PropertyGroup,
  constructProperties,
  fixAdditionalProperty,
} from './property-groups';

/** A further detail of a product: a link to another place, or a text with a label. */
export interface RichProperty {
  readonly type: string;
  readonly url?: string | null;
  readonly icon?: string | null;
  readonly title?: string | null;
  readonly subtitle?: string | null;
  readonly tooltip?: string | null;
}

/** What is known of a product: its kind, origin, taste and so on. Each value leads to the products that share it. */
@Component({
  selector: 'qz-product-details',
  imports: [BeautifyKeyPipe, PropertyLineComponent, TooltipDirective],
  templateUrl: './product-details.component.html',
  styleUrl: './product-details.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductDetailsComponent {
  static readonly needs = ['additional-properties or rich-properties'] as const;

  /** What is known of the product, such as its country, vintage and grape. */
  readonly additionalProperties = input<ProductProperties | string | null>();
  /** Further details with a title of their own, such as a link to the maker. */
  readonly richProperties = input<readonly RichProperty[] | string | null>();
  /** True: the values are plain texts. */
  readonly preventRedirections = input(false, { transform: booleanAttribute });

  private readonly record = recordFrom(this.additionalProperties);
  protected readonly values = computed(() => this.record() ?? {});
  protected readonly richDetails = recordFrom(this.richProperties);
  readonly properties = computed(() => constructProperties(this.values()));
  protected readonly shownGroups = computed(() => this.properties().filter((group) => this.propertyExists(group)));

  propertyExists({ titleKeys, subtitleKeys = [] }: PropertyGroup): boolean {
    return [...titleKeys, ...subtitleKeys].some((key) => fixAdditionalProperty(this.values()[key]).length > 0);
  }

  iconUrl(name: string, ext = 'svg'): string {
    return assetAddress(`sf_assets/product_page/product_details_icons/product_details_icon_${name}.${ext}`);
  }
}
