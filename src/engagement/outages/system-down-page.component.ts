import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { faRotateRight } from '@fortawesome/free-solid-svg-icons/faRotateRight';
import { IconComponent } from '../../core/display/icon.component';

/** Stands in the place of the whole app while the platform fails. */
@Component({
  selector: 'qz-system-down-page',
  imports: [IconComponent],
  template: `
    <div class="qz-words" role="alert">
      <strong>2+2=5</strong>
      <strong aria-hidden="true">¯\\_(ツ)_/¯</strong>
      <p>We are having some issues.</p>
      <p>Try again in a few minutes.</p>
    </div>
    <button type="button" (click)="resetAppCallback()?.()"><qz-icon [icon]="icon" />&nbsp;&nbsp;Try again</button>
  `,
  styleUrl: './outage.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SystemDownPageComponent {
  /** Called when the customer wants to start the app again. */
  readonly resetAppCallback = input<() => void>();

  protected readonly icon = faRotateRight;
}
