import { ChangeDetectionStrategy, Component } from '@angular/core';
import { SpinnerComponent } from '../display/spinner.component';

/** Lies over the whole page, dialogs included, while something has to end before anybody goes on. */
@Component({
  selector: 'qz-loading-overlay',
  imports: [SpinnerComponent],
  template: `<qz-spinner aria-hidden="true" /><span class="qz-visually-hidden">Please wait…</span>`,
  styles: `
    :host {
      position: fixed;
      z-index: 1000000001;
      inset: 0;
      display: grid;
      place-items: center;
      background: rgb(0 0 0 / 35%);
      color: #fff;
      font-size: 40px;
      animation: appear 0.2s ease-out;
    }
    @keyframes appear {
      from {
        opacity: 0;
      }
    }
  `,
  host: { role: 'status' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LoadingOverlayComponent {}
