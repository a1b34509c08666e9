import { ChangeDetectionStrategy, Component } from '@angular/core';
import { faSpinner } from '@fortawesome/free-solid-svg-icons/faSpinner';
import { IconComponent } from '../../core/display/icon.component';

/** Turns in the place of an icon while something is under way. What it is has to be said in words or by `aria-busy`. */
@Component({
  selector: 'qz-spinner',
  imports: [IconComponent],
  template: '<qz-icon [icon]="icon" />',
  styles: `
    :host {
      display: inline-flex;
      animation: turn 1s linear infinite;
    }
    @keyframes turn {
      to {
        rotate: 360deg;
      }
    }
    @media (prefers-reduced-motion: reduce) {
      :host {
        animation-duration: 6s;
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SpinnerComponent {
  protected readonly icon = faSpinner;
}
