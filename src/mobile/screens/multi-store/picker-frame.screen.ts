import { ChangeDetectionStrategy, Component } from '@angular/core';
import { ScreenOutletComponent } from '../../../screens';
import { MultiStorePickerMain } from './multi-store-picker-main';

/** Holds the screens on which the shopper of an app with several stores picks his own. */
@Component({
  selector: 'qz-multi-store-picker',
  imports: [ScreenOutletComponent],
  template: `
    <span hidden id="qz-store-picker">Choose my store</span>
    <qz-screens />
  `,
  styles: `
    qz-screens {
      height: 100%;
    }
  `,
  host: { role: 'region', 'aria-label': 'multi-store-select', 'aria-labelledby': 'qz-store-picker' },
  providers: [MultiStorePickerMain],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PickerFrameScreenComponent {}
