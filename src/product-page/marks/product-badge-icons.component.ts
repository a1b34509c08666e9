import { ChangeDetectionStrategy, Component, ViewEncapsulation, computed, inject, input } from '@angular/core';
import type { BadgeIcon } from '../../core/models/product';
import { TooltipDirective } from '../../kit/display/tooltip.directive';
import { SafeHtmlDirective } from '../../kit/html/safe-html.directive';
import { BadgeGroupsService, BadgeLabelPipe, type ProductInput, productModel } from '../../product';

/** The icons of the groups that the chosen option belongs to. Each opens its group. */
@Component({
  selector: 'qz-product-badge-icons',
  imports: [BadgeLabelPipe, SafeHtmlDirective, TooltipDirective],
  template: `@for (badge of badges(); track $index) {
    @let label = badge | badgeLabel;
    <div
      class="qz-badge"
      role="note"
      tabindex="0"
      qzTooltipSide="left"
      [attr.aria-label]="(badge['group_label'] || badge.group_name) + ' group item'"
      [qzTooltip]="isHorizontalView() ? '' : label"
      (click)="open(badge)"
      (keydown.enter)="open(badge)"
    >
      <span class="qz-icon" aria-hidden="true" [safeHtml]="badge.badge_html"></span>
      @if (isHorizontalView()) {
        <span class="qz-label" aria-hidden="true">{{ label }}</span>
      }
    </div>
  }`,
  styleUrl: './product-badge-icons.component.css',
  host: { class: 'qz-product-badge-icons', '[class.horizontal]': 'isHorizontalView()' },
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductBadgeIconsComponent {
  static readonly needs = ['product'] as const;

  /** The product whose chosen size or pack counts. */
  readonly product = input<ProductInput>();
  /** Any text but the empty one puts the icons side by side, with their names below. */
  readonly isHorizontalView = input(false, { transform: Boolean });

  private readonly groups = inject(BadgeGroupsService);
  private readonly model = productModel(this.product);
  protected readonly badges = computed(() => this.model()?.badgesWithIcon ?? []);

  protected open(badge: BadgeIcon): void {
    void this.groups.open(badge);
  }
}
