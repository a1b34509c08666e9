import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { faBolt } from '@fortawesome/free-solid-svg-icons/faBolt';
import { faCartShopping } from '@fortawesome/free-solid-svg-icons/faCartShopping';
import { faTag } from '@fortawesome/free-solid-svg-icons/faTag';
import { IconComponent } from '../../core/display/icon.component';
import type { PriceRuleAction } from './price-rule-app-actions';

/** Shows what an action is about to do. */
@Component({
  selector: 'qz-action-icon',
  imports: [IconComponent],
  template: `<qz-icon [class.qz-primary-alt-color]="forceColor()" [icon]="icon()" />`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ActionIconComponent {
  readonly action = input<Partial<PriceRuleAction> | null>();
  /** Without it the icon has the colour of the text beside it. */
  readonly forceColor = input(true);

  protected readonly icon = computed(() => {
    const type = this.action()?.type;
    if (type === 'addToCart') return faCartShopping;
    return type === 'useCoupon' ? faTag : faBolt;
  });
}
