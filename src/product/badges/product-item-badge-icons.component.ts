import { ChangeDetectionStrategy, Component, ViewEncapsulation, computed, inject, input } from '@angular/core';
import { StopEventDirective } from '../../kit/display/stop-event.directive';
import { TooltipDirective } from '../../kit/display/tooltip.directive';
import { SafeHtmlDirective } from '../../kit/html/safe-html.directive';
import type { BadgeIcon } from '../../core/models/product';
import { type ProductInput, productModel } from '../product-model';
import { BadgeLabelPipe } from '../reviews/badge-texts.pipe';
import { BadgeGroupsService } from './badge-groups.service';

const MOST_SHOWN = 3;

/**
 * The small icons of the groups that a product belongs to. Each opens its group.
 *
 * The server draws the icons, and the styles have to reach them, so they are not bound to this component.
 */
@Component({
  selector: 'qz-product-item-badge-icons',
  imports: [BadgeLabelPipe, SafeHtmlDirective, StopEventDirective, TooltipDirective],
  template: `<div class="qz-badge-icons" [class.horizontal]="isHorizontal()">
    @for (icon of icons(); track icon.group_name) {
      <div
        class="qz-badge-icon"
        role="note"
        tabindex="0"
        qzStopEvent
        qzTooltipSide="left"
        [attr.aria-label]="(icon['group_label'] || icon.group_name) + ' group item'"
        [qzTooltip]="icon | badgeLabel"
        (click)="badgeClicked(icon)"
        (keydown.enter)="badgeEntered($event, icon)"
      >
        <span aria-hidden="true" [safeHtml]="icon.mini_badge_html"></span>
      </div>
    }
  </div>`,
  styleUrl: './product-item-badge-icons.component.css',
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductItemBadgeIconsComponent {
  readonly product = input<ProductInput>();
  readonly style = input<'vertical' | 'horizontal'>('vertical');

  private readonly groups = inject(BadgeGroupsService);
  private readonly model = productModel(this.product);

  readonly isHorizontal = computed(() => this.style() === 'horizontal');
  protected readonly icons = computed(() => this.model()?.productBadgeIcons.slice(0, MOST_SHOWN) ?? []);

  badgeClicked(icon: BadgeIcon): void {
    void this.groups.open(icon);
  }

  /** The card around the icon answers to Enter as well. */
  protected badgeEntered(event: Event, icon: BadgeIcon): void {
    event.stopPropagation();
    event.preventDefault();
    this.badgeClicked(icon);
  }
}
