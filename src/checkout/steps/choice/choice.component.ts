/*
 * Turns a native button into a choice with a leading mark and projected content, where elements
 * marked qz-choice-end go last. It only displays the state it is given; clicks are handled by
 * whoever places the button.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { faCircle } from '@fortawesome/free-regular-svg-icons/faCircle';
import { faCircleCheck } from '@fortawesome/free-solid-svg-icons/faCircleCheck';
import { IconComponent } from '../../../core/display/icon.component';

/** One of several things to choose from: a mark, and whatever describes it. */
@Component({
  selector: 'button[qz-choice]',
  imports: [IconComponent],
  template: `
    <qz-icon class="qz-mark" [icon]="isSelected() ? chosenIcon : openIcon" />
    <span class="qz-what"><ng-content /></span>
    <ng-content select="[qz-choice-end]" />
  `,
  styleUrl: './choice.component.css',
  host: { type: 'button', '[attr.aria-pressed]': 'isSelected()', '[class.selected]': 'isSelected()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ChoiceComponent {
  /**
   * Drives the icon, aria-pressed and the selected class together, so looks and accessibility
   * cannot disagree.
   */
  readonly isSelected = input(false);

  protected readonly chosenIcon = faCircleCheck;
  protected readonly openIcon = faCircle;
}
