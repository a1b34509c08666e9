import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  OnChanges,
  computed,
  inject,
  input,
  linkedSignal,
  output,
  signal,
} from '@angular/core';
import { faBoxOpen } from '@fortawesome/free-solid-svg-icons/faBoxOpen';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { IconComponent } from '../../core/display/icon.component';
import { TooltipDirective } from '../../kit/display/tooltip.directive';

const ANSWER_MS = 300;
const MOST_FROM_STORAGE = 9999;
const STORAGE_TOOLTIP =
  'You can either checkout the items that have been held on storage or the items you’ve just added to the cart. Please update your cart accordingly.';

/**
 * A quantity between minus and plus. It reports the wanted quantity, and its host applies it.
 *
 * Business customers may type the number, and order more than is in stock.
 */
@Component({
  selector: 'qz-quantity-controller',
  imports: [IconComponent, TooltipDirective],
  templateUrl: './quantity-controller.component.html',
  styleUrl: './quantity-controller.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class QuantityControllerComponent implements OnChanges {
  /** The most that the cart may hold; without it there is no limit. */
  readonly availableQuantity = input<number | null>();
  /** Says what the limit is, where that is not the stock. */
  readonly limitText = input('');
  readonly currentQuantity = input<number | null>();
  readonly minQuantity = input(1, { transform: (least: number | null | undefined) => least ?? 1 });
  /** Whether 0 can be typed below the least, for hosts that take the product away then. */
  readonly isRemovable = input(false);
  /** Whether the customer takes goods out of his storage. */
  readonly fromStorage = input(false);
  readonly maxQuantityInUom = input<number | null>();
  readonly disabled = input(false);
  readonly inputDisabled = input(false);
  /** What the cart holds of the product beside this quantity. */
  readonly productQuantityInCart = input<number | null>();
  readonly stockUnitName = input<string | null>('');
  /** The size of a step. */
  readonly quantityMultiplier = input<number | null | undefined>(1);
  /** Shows each new quantity at once, for hosts that only take note of it. */
  readonly updateCurrentQuantityLocally = input(false);
  /** A further style class; "site-colors" shows the store's colours. */
  readonly colorScheme = input<string | null>('');
  readonly quantityChanged = output<number>();

  readonly maxTooltip = 'Max available amount';
  readonly isPortfolioMode = inject(ConfigManagerService).portfolioMode;
  protected readonly boxIcon = faBoxOpen;

  /** True from a step until the host has answered it. */
  readonly performingChange = signal(false);
  private timer?: ReturnType<typeof setTimeout>;

  /** What is shown; nothing while the field is empty. */
  protected readonly quantity = linkedSignal<number | undefined>(() => this.currentQuantity() ?? this.minQuantity());

  protected readonly maxQuantity = computed(() => this.maxQuantityInUom() ?? MOST_FROM_STORAGE);
  protected readonly hasSiteColors = computed(() => this.colorScheme() === 'site-colors');
  protected readonly storageTooltip = computed(() =>
    this.fromStorage() && this.disabled() && this.inputDisabled() ? STORAGE_TOOLTIP : '',
  );

  readonly isMaxAvailableValue = computed(() => {
    const quantity = this.quantity() ?? 0;
    if (this.fromStorage()) return quantity >= this.maxQuantity();
    return quantity + (this.productQuantityInCart() ?? 0) >= (this.availableQuantity() ?? Infinity);
  });
  readonly showOverLimitError = computed(() => this.fromStorage() && (this.quantity() ?? 0) > this.maxQuantity());

  /** A business may order what has yet to arrive. Nobody takes out of his storage what is not in it. */
  protected readonly isAtLimit = computed(
    () => this.isMaxAvailableValue() && (this.fromStorage() || !this.isPortfolioMode),
  );

  constructor() {
    inject(DestroyRef).onDestroy(() => clearTimeout(this.timer));
  }

  /**
   * The host has answered. Its number may be the one from before, because it has refused the wanted one or counts in
   * another unit now; then no signal changes.
   */
  ngOnChanges(): void {
    if (this.performingChange()) this.showAnswer();
  }

  protected decrease(): void {
    const quantity = this.startOfStep();
    if (quantity <= this.minQuantity()) return;
    const wanted = quantity - this.step;
    this.emitQuantityChange(this.fromStorage() ? Math.min(wanted, this.maxQuantity()) : wanted);
  }

  protected increase(): void {
    if (!this.isAtLimit()) this.emitQuantityChange(this.startOfStep() + this.step);
  }

  /** Firefox takes any letter, and calls the field empty then: of "1,200" nothing but the 200 was left. */
  protected passOver(event: InputEvent): void {
    if (/^[^\d.]$/.test(event.data ?? '')) event.preventDefault();
  }

  /** Once the shopper types on, an earlier number must not come back into the field. */
  protected type({ value }: HTMLInputElement): void {
    this.endChange();
    this.quantity.set(value === '' ? undefined : Number(value));
  }

  /** Takes what was typed, once the field is left or Enter is pressed. What can't be had makes way for what there is. */
  protected commit({ validity, value }: HTMLInputElement): void {
    const isSound = validity.valid && !this.showOverLimitError();
    if (value !== '' && (isSound || (this.isRemovable() && Number(value) === 0)))
      this.emitQuantityChange(Number(value));
    else this.quantity.set(this.currentQuantity() ?? this.minQuantity());
  }

  private get step(): number {
    return this.quantityMultiplier() || 1;
  }

  /** The field may hold half a number, or one below the least. */
  private startOfStep(): number {
    const quantity = this.quantity();
    const isSound = quantity !== undefined && Number.isInteger(quantity) && quantity >= this.minQuantity();
    return isSound ? quantity : (this.currentQuantity() ?? this.minQuantity());
  }

  private emitQuantityChange(quantity: number): void {
    if (this.performingChange()) return;
    if (this.updateCurrentQuantityLocally()) this.quantity.set(quantity);
    else this.awaitAnswer();
    this.quantityChanged.emit(quantity);
  }

  /** The host passes the new quantity as soon as it has applied it. One that refuses it passes nothing. */
  private awaitAnswer(): void {
    this.performingChange.set(true);
    this.timer = setTimeout(() => this.showAnswer(), ANSWER_MS);
  }

  private showAnswer(): void {
    this.endChange();
    this.quantity.update((shown) => this.currentQuantity() ?? shown);
  }

  private endChange(): void {
    clearTimeout(this.timer);
    this.performingChange.set(false);
  }
}
