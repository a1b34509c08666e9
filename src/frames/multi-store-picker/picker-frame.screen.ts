/*
 * Fills the frame with the outlet for the child screens, the list, the map or the current store,
 * and sets the surface, colour and font around them.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { ScreenOutletComponent } from '../../screens';

@Component({
  selector: 'qz-multi-store-picker-frame',
  imports: [ScreenOutletComponent],
  template: '<qz-screens role="main" />',
  styles: `
    qz-screens {
      height: 100%;
      background: var(--qz-surface);
      color: var(--qz-ink);
      font: var(--qz-weight) var(--qz-text-2) / var(--qz-line) var(--qz-font);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PickerFrameScreenComponent {}
