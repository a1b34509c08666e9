/*
 * Draws an info icon in a button whose text is both its tooltip and its accessible name, as the
 * icon alone says nothing to a screen reader. A click puts the focus on the button, so that a tap
 * brings up the text as well.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { faCircleInfo } from '@fortawesome/free-solid-svg-icons/faCircleInfo';
import { IconComponent } from '../../../core/display/icon.component';
import { TooltipDirective } from '../../../kit/display/tooltip.directive';

/** Explains the field beside it to whoever points at it, presses it or comes by with the keyboard. */
@Component({
  selector: 'qz-field-hint',
  imports: [IconComponent, TooltipDirective],
  template: `
    <!-- Phones don't give the focus to what is tapped. -->
    <button #button type="button" [attr.aria-label]="text()" [qzTooltip]="text()" (click)="button.focus()">
      <qz-icon [icon]="icon" />
    </button>
  `,
  styles: `
    button {
      display: grid;
      place-items: center;
      width: var(--qz-target);
      height: 44px;
      padding: 0;
      border: 0;
      border-radius: var(--qz-radius-1);
      background: none;
      color: var(--qz-ink-soft);
      font-size: var(--qz-text-3);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FieldHintComponent {
  /**
   * Required, since without it the button would have neither name nor explanation.
   */
  readonly text = input.required<string>();
  protected readonly icon = faCircleInfo;
}
