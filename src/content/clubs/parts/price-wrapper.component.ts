import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';

/** A price as a badge: the dollars large, the cents small. Some stores write it in words. */
@Component({
  // Merchants style it by this name.
  // eslint-disable-next-line @angular-eslint/component-selector
  selector: 'price-wrapper',
  template: `
    <span class="qz-dollars" data-hook="image-section-integer">{{ getPrice() }}</span><span
      data-hook="image-section-dot-value"
      >{{ getCents() }}</span
    >
  `,
  styles: `
    :host {
      display: inline-block;
      padding: var(--qz-space-1) var(--qz-space-3);
      border-radius: var(--qz-radius-1);
      background: var(--qz-main-alt);
      color: var(--qz-on-main-alt);
      font-size: var(--qz-text-1);
      line-height: var(--qz-line-tight);
    }
    .qz-dollars {
      font-size: var(--qz-text-4);
      font-weight: var(--qz-weight-strong);
    }
  `,
  host: {
    class: 'qz-primary-alt-background',
    role: 'group',
    tabindex: '0',
    '[attr.aria-label]': "getCents() ? getPrice() + ' ' + getCents() + ' cents' : getPrice()",
  },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PriceWrapperComponent {
  readonly price = input<number | string>();

  private readonly isInWords = computed(() => Number.isNaN(Number(this.price() ?? 0)));
  protected readonly getPrice = computed(() =>
    this.isInWords() ? String(this.price()) : `$${Math.trunc(Number(this.price() ?? 0))}`,
  );
  /** As they are written: nothing is completed or rounded. */
  protected readonly getCents = computed(() =>
    this.isInWords() ? '' : `.${String(this.price() ?? '').split('.')[1] ?? '00'}`,
  );
}
