import { ChangeDetectionStrategy, Component } from '@angular/core';
import { ScreenOutletComponent } from '../../screens';

/** Home and what is reached from it, kept together while the customer looks at other pages. */
@Component({
  selector: 'qz-core-screen',
  imports: [ScreenOutletComponent],
  template: '<qz-screens />',
  styles: `
    qz-screens {
      height: 100%;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CoreScreenComponent {}
