import { ChangeDetectionStrategy, Component, effect, input, signal } from '@angular/core';
import { callRemote, registerRemote } from '../../shared/remote-functions';

/** Opens and closes a widget of the page around the frame. What it says follows the widget, not the click. */
@Component({
  selector: 'qz-open-close-button',
  template: `<button type="button" class="qz-button-outline" (click)="toggle()">
    {{ isOpen() ? 'Close' : 'Open' }}
  </button>`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OpenCloseButtonComponent {
  readonly widgetName = input<string>();
  protected readonly isOpen = signal(false);

  constructor() {
    effect(() => {
      const name = this.widgetName();
      if (!name) return;
      registerRemote(`${name}_opened`, () => this.isOpen.set(true));
      registerRemote(`${name}_closed`, () => this.isOpen.set(false));
    });
  }

  protected toggle(): void {
    void callRemote(`${this.widgetName()}_${this.isOpen() ? 'closeUs' : 'openUs'}`);
  }
}
