import { ChangeDetectionStrategy, Component, input, signal } from '@angular/core';
import { errorText } from '../../../shared/error-text';

/** A button for who waits for a message in vain. Each one sent makes those before it void, so two clicks send one. */
@Component({
  selector: 'qz-send-again',
  template: `
    <button
      type="button"
      class="qz-link-button"
      [attr.data-hook]="hook()"
      [attr.aria-disabled]="isSending()"
      (click)="sendAgain()"
    >
      <ng-content />
    </button>
    <p role="status">{{ told() }}</p>
  `,
  styleUrl: '../../../kit/forms/link-button.css',
  styles: `
    :host {
      display: block;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SendAgainComponent {
  readonly send = input.required<() => PromiseLike<unknown>>();
  readonly hook = input<string>();

  protected readonly isSending = signal(false);
  protected readonly told = signal('');

  protected async sendAgain(): Promise<void> {
    if (this.isSending()) return;
    this.isSending.set(true);
    this.told.set('');
    // Some answers are sentences of the server's own.
    const answer = (words: unknown) => (typeof words === 'string' ? words : "We've sent it again.");
    this.told.set(await this.send()().then(answer, errorText));
    this.isSending.set(false);
  }
}
