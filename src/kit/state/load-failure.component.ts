import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { onSignInAgain } from './session-break';

/**
 * Stands where something would be that could not be loaded, says why, and offers another try. "Please sign in first." is
 * nothing to him who has: then it tries by itself.
 */
@Component({
  selector: 'qz-load-failure',
  template: `
    <p>{{ reason() }}</p>
    <button type="button" class="qz-button-outline" (click)="again.emit()">Try again</button>
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--qz-space-4);
      place-content: center;
      justify-items: center;
      padding: var(--qz-space-4);
      text-align: center;
    }
    p {
      max-width: 44ch;
      margin: 0;
      overflow-wrap: anywhere;
    }
    button {
      margin: 0;
      font-family: inherit;
    }
  `,
  host: { role: 'alert' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LoadFailureComponent {
  readonly reason = input.required<string>();
  readonly again = output();

  constructor() {
    onSignInAgain(() => this.again.emit());
  }
}
