/*
 * Builds the pieces of an option's label from two inputs, the option and the product it belongs
 * to. Both are first turned into signals of records, and brands, texts, availability and tags are
 * computed from those, so a new input flows through without any order of calls. The words come
 * from one injected service, while the code here decides which of them appear and in what order.
 */
import {
  ChangeDetectionStrategy,
  Component,
  ViewEncapsulation,
  booleanAttribute,
  computed,
  inject,
  input,
} from '@angular/core';
import { faCircleInfo } from '@fortawesome/free-solid-svg-icons/faCircleInfo';
import { IconComponent } from '../../core/display/icon.component';
import type { ProductOptionRecord } from '../../core/models/product';
import { TooltipDirective } from '../../kit/display/tooltip.directive';
import { SafeHtmlDirective } from '../../kit/html/safe-html.directive';
import { PageNavigationDirective } from '../../kit/navigation/page-navigation.directive';
import { recordFrom } from '../../kit/state/record-input';
import { OptionParamsHandlerService, type ProductInput, productModel } from '../../product';

/** What an option is, in one line: its brands, size, vintage and unit, and whether there is any of it. */
@Component({
  selector: 'qz-product-option-label',
  imports: [IconComponent, PageNavigationDirective, SafeHtmlDirective, TooltipDirective],
  templateUrl: './product-option-label.component.html',
  styleUrl: './product-option-label.component.css',
  host: { class: 'qz-product-option-label' },
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductOptionLabelComponent {
  static readonly needs = ['option'] as const;

  /** The product that the option belongs to. */
  readonly product = input<ProductInput>();
  /** The size or pack to describe. */
  readonly option = input<ProductOptionRecord | string | null>();
  /** Leaves out the size. */
  readonly hideSingleOption = input(false, { transform: booleanAttribute });

  private readonly wording = inject(OptionParamsHandlerService);
  protected readonly infoIcon = faCircleInfo;
  protected readonly optionRecord = recordFrom(this.option);
  private readonly model = productModel(this.product);

  /**
   * The text "Alpha, Beta" gives two names. Splitting an empty text would give one empty name,
   * which the filter removes, and a value that is not text counts as no brands.
   */
  protected readonly brands = computed(() => {
    const names = this.optionRecord()?.additional_properties?.['brands'];
    return typeof names === 'string' ? names.split(', ').filter(Boolean) : [];
  });

  /** Each text with the mark by which pages style it. */
  protected readonly texts = computed(() => {
    const [option, product, wording] = [this.optionRecord(), this.model(), this.wording];
    // A combo pack is described by this one text alone: the return comes before size, vintage and
    // units are asked for.
    if (wording.isComboPack(option)) return [{ hook: 'label-combo', text: wording.getHumanizedComboLabel(option) }];
    // Where the size is left out, its text below is false, and the closing filter removes that
    // entry together with a vintage or unit that came back empty. Without a product the unit still
    // shows, since only a product can turn it off, but the unit of measure does not.
    const showsSize = !this.hideSingleOption() && wording.isSizeAvailable(option);
    return [
      { hook: 'label-size', text: showsSize && wording.getHumanizedSize(option, product) },
      { hook: 'label-vintage', text: wording.getVintage(option) },
      { hook: 'label-unit', text: !product?.disableOptionUnit && wording.getUnit(option) },
      { hook: 'units-of-measure', text: product && wording.getUnitOfMeasure(product.unitsOfMeasure) },
    ].filter(({ text }) => text);
  });
  /**
   * This and the tags below pass on whatever the record signal holds, so both service methods have
   * to accept a missing option.
   */
  protected readonly availability = computed(() => this.wording.getAvailabilityStatus(this.optionRecord()));
  protected readonly tags = computed(() => this.wording.getTagsForOption(this.optionRecord()));
}
