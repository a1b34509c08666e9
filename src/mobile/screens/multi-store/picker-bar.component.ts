/*
 * Draws a Back button and, beside it, whatever the using screen puts between the tags. It knows no
 * route: a click is only passed on.
 */
import { ChangeDetectionStrategy, Component, output } from '@angular/core';
import { faArrowLeft } from '@fortawesome/free-solid-svg-icons/faArrowLeft';
import { IconComponent } from '../../../core/display/icon.component';

/** The head of a screen of the picker, in the place of the app's own. */
@Component({
  selector: 'qz-picker-bar',
  imports: [IconComponent],
  template: `
    <button type="button" aria-label="Back" (click)="back.emit()"><qz-icon [icon]="arrow" /></button>
    <ng-content />
  `,
  styles: `
    :host {
      display: flex;
      flex: none;
      align-items: center;
      min-height: 52px;
      padding: 0 var(--qz-space-1);
      border-bottom: 1px solid var(--qz-line-color);
    }
    button {
      flex: none;
      width: 44px;
      height: 44px;
      border: 0;
      background: none;
      color: inherit;
      font: inherit;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PickerBarComponent {
  /**
   * Carries no value, and without a listener the button does nothing. Each screen names its own
   * target: the offer type returns to the location, the product search to the picker's start.
   */
  readonly back = output<void>();

  protected readonly arrow = faArrowLeft;
}
