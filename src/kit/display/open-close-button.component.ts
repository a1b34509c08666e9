import { ChangeDetectionStrategy, Component, type OnInit, input, signal } from '@angular/core';
import { callRemote, registerRemote } from '../../shared/remote-functions';

/** Opens and closes a widget of the page around the frame. What it says follows the widget, not the click. */
@Component({
  selector: 'qz-open-close-button',
  template: `<button type="button" (click)="toggle()">{{ isOpen() ? 'Close' : 'Open' }}</button>`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OpenCloseButtonComponent implements OnInit {
  readonly widgetName = input.required<string>();
  protected readonly isOpen = signal(false);

  ngOnInit(): void {
    registerRemote(`${this.widgetName()}_opened`, () => this.isOpen.set(true));
    registerRemote(`${this.widgetName()}_closed`, () => this.isOpen.set(false));
  }

  protected toggle(): void {
    void callRemote(`${this.widgetName()}_${this.isOpen() ? 'closeUs' : 'openUs'}`);
  }
}
