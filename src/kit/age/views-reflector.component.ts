import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { faEye } from '@fortawesome/free-solid-svg-icons/faEye';
import { IconComponent } from '../../core/display/icon.component';
import { TooltipDirective } from '../display/tooltip.directive';

/** How often something was seen, from a thousand on in thousands. */
@Component({
  selector: 'qz-views-reflector',
  imports: [IconComponent, TooltipDirective],
  template: `<div class="qz-views" [qzTooltip]="tooltipText()">
    <qz-icon [icon]="eye" />
    <span>{{ shownViews() }}</span>
    <span class="qz-visually-hidden">{{ tooltipText() }}</span>
  </div>`,
  styles: `
    :host {
      display: inline-block;
    }
    .qz-views {
      position: relative;
      display: flex;
      align-items: center;
      gap: var(--qz-space-1);
      width: 70px;
      height: 20px;
      color: var(--qz-site_content_color, inherit);
      font-size: 14px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ViewsReflectorComponent {
  /** How often it was seen. */
  readonly views = input<number | string>(0);
  /** Says what was counted, when the pointer rests on the number. */
  readonly tooltipText = input('');

  protected readonly eye = faEye;
  protected readonly shownViews = computed(() => {
    const views = Number(this.views());
    return views < 1000 ? views : `${Math.round(views / 100) / 10}K`;
  });
}
