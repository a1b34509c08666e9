import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  ViewEncapsulation,
  computed,
  effect,
  input,
  linkedSignal,
  signal,
  viewChild,
} from '@angular/core';
import { SafeHtmlDirective } from '../../kit/html/safe-html.directive';
import { type ProductInput, productModel } from '../../product';

/** What the store tells of a product: three lines of it, and the rest on demand. */
@Component({
  selector: 'qz-product-description',
  imports: [SafeHtmlDirective],
  template: `@if (description(); as markup) {
    <div
      #text
      class="qz-text copyable"
      data-hook="product-description"
      tabindex="0"
      [class.less]="!showMore()"
      [safeHtml]="markup"
    ></div>
    @if (showShowMore()) {
      <button type="button" class="qz-primary-alt-color" [attr.aria-expanded]="showMore()" (click)="toggle()">
        {{ showMore() ? 'Show Less' : 'Show More' }}
      </button>
    }
  }`,
  styleUrl: './product-description.component.css',
  host: { class: 'qz-product-description' },
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductDescriptionComponent {
  static readonly needs = ['product'] as const;

  /** The product that is described. */
  readonly product = input<ProductInput>();

  private readonly model = productModel(this.product);
  private readonly text = viewChild<ElementRef<HTMLElement>>('text');

  protected readonly description = computed(() => this.model()?.description);
  /** Whether there is more than what shows. */
  protected readonly showShowMore = signal(false);
  /** Another text begins with its first lines again. */
  protected readonly showMore = linkedSignal({ source: this.description, computation: () => false });

  constructor() {
    // The text may arrive late, with pictures in it, and phones are turned.
    effect((onCleanup) => {
      const element = this.text()?.nativeElement;
      if (!element) return;
      const measure = () => {
        if (!this.showMore()) this.showShowMore.set(element.scrollHeight > element.clientHeight + 1);
      };
      const sizes = new ResizeObserver(measure);
      const texts = new MutationObserver(measure);
      sizes.observe(element);
      texts.observe(element, { childList: true, characterData: true, subtree: true });
      onCleanup(() => {
        sizes.disconnect();
        texts.disconnect();
      });
    });
  }

  protected toggle(): void {
    this.showMore.update((isOpen) => !isOpen);
  }
}
