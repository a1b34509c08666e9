/*
 * Shows a question mark that can take the keyboard focus and explains itself through a tooltip.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { faCircleQuestion } from '@fortawesome/free-regular-svg-icons/faCircleQuestion';
import { IconComponent } from '../../core/display/icon.component';
import { TooltipDirective } from '../../kit/display/tooltip.directive';

/** Explains a field to whoever asks. */
@Component({
  selector: 'qz-help-tip',
  imports: [IconComponent, TooltipDirective],
  template: `<span tabindex="0" role="img" [attr.aria-label]="text()" [qzTooltip]="text()"
    ><qz-icon [icon]="icon"
  /></span>`,
  styles: `
    span {
      padding: var(--qz-space-1);
      color: var(--qz-ink-soft);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HelpTipComponent {
  /**
   * Serves both as the tooltip and as the label of the icon, so that screen readers say what
   * others see.
   */
  readonly text = input.required<string>();

  protected readonly icon = faCircleQuestion;
}
