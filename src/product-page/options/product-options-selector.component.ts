/*
 * Offers a product's options as tabs, remembers which one is chosen and reports each choice. The
 * options input is described once per change by the wording service and split by stock, which
 * gives the order of the tabs. The choice starts from the selected option given from outside and
 * is replaced locally as soon as the shopper picks another.
 */
import {
  ChangeDetectionStrategy,
  Component,
  ViewEncapsulation,
  computed,
  inject,
  input,
  linkedSignal,
  output,
} from '@angular/core';
import { MoneyPipe } from '../../kit/display/money.pipe';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { IconComponent } from '../../core/display/icon.component';
import type { ProductOptionRecord } from '../../core/models/product';
import { sameId } from '../../core/models/same-id';
import { NamedByDirective } from '../../kit/display/named-by.directive';
import { TooltipDirective } from '../../kit/display/tooltip.directive';
import { OptionParamsHandlerService, ProductOptionPipe } from '../../product';

/** The options of a product side by side, those that are sold out last. */
@Component({
  selector: 'qz-product-options-selector',
  imports: [IconComponent, MoneyPipe, NamedByDirective, ProductOptionPipe, TooltipDirective],
  templateUrl: './product-options-selector.component.html',
  styleUrl: './product-options-selector.component.css',
  host: {
    class: 'qz-product-options-selector',
    role: 'group',
    'aria-label': 'Options',
    'data-hook': 'qz-product-options-selector',
  },
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductOptionsSelectorComponent {
  readonly selectedOption = input<ProductOptionRecord>({});
  readonly options = input<readonly ProductOptionRecord[]>([]);
  readonly optionChanged = output<ProductOptionRecord>();

  private readonly wording = inject(OptionParamsHandlerService);
  /** Other businesses see prices that are theirs alone. */
  protected readonly showsPrices = inject(ConfigManagerService).businessType === 'merchant';
  /**
   * Can be written to, yet falls back to the input whenever that changes. A choice made here
   * therefore shows at once and lasts until another option is handed in.
   */
  protected readonly chosen = linkedSignal(() => this.selectedOption());

  protected readonly tabs = computed(() => {
    const described = this.options().map((option) => ({
      option,
      isSoldOut: this.wording.isOutOfStock(option),
      label: this.wording.getOptionFullLabel(option),
      availability: this.wording.getAvailabilityStatus(option).text,
      tags: this.wording.getTagsForOption(option),
    }));
    // Two filters instead of a sort keep the given order within each group: A (sold out), B, C
    // (sold out), D become B, D, A, C.
    return [...described.filter(({ isSoldOut }) => !isSoldOut), ...described.filter(({ isSoldOut }) => isSoldOut)];
  });

  /**
   * Compares ids and not objects, so the mark survives a fresh copy of the same option.
   */
  protected isChosen({ option_id }: ProductOptionRecord): boolean {
    return sameId(option_id, this.chosen().option_id);
  }

  protected choose(option: ProductOptionRecord): void {
    this.chosen.set(option);
    this.optionChanged.emit(option);
    // Relies on the option's element carrying exactly this id. Where there is none, the choice
    // still counts and only the scrolling is skipped.
    document
      .getElementById(`product-option-${option.option_id}`)
      ?.scrollIntoView({ behavior: 'smooth', block: 'end', inline: 'nearest' });
  }
}
