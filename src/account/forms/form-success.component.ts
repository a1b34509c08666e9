/*
 * Thanks the customer for a submission, shows its number and offers the way back to the form
 * through an event. Once rendered, it moves focus to the heading and scrolls itself into view, so
 * that keyboard and screen reader users land on the news.
 */
import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  afterNextRender,
  inject,
  input,
  output,
  viewChild,
} from '@angular/core';
import { faCheckCircle } from '@fortawesome/free-regular-svg-icons/faCheckCircle';
import { IconComponent } from '../../core/display/icon.component';
import type { Identifier } from '../../core/models/product-record';

@Component({
  selector: 'qz-form-success',
  imports: [IconComponent],
  template: `
    <qz-icon [icon]="icon" />
    <h2 #title tabindex="-1">THANK YOU!<br />WE'VE RECEIVED YOUR SUBMISSION</h2>
    <p>Submission #{{ submissionId() }}</p>
    <button type="button" class="qz-button-outline" (click)="backToFormEvent.emit()">Back to Form</button>
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--qz-space-4);
      justify-items: center;
      padding-block: var(--qz-space-6);
      text-align: center;
    }
    qz-icon {
      color: var(--qz-good);
      font-size: calc(3 * var(--qz-rem));
    }
    h2 {
      margin: 0;
      outline: none;
      font-size: var(--qz-text-4);
      line-height: var(--qz-line-tight);
    }
    p,
    button {
      margin: 0;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FormSuccessComponent {
  readonly submissionId = input.required<Identifier>();
  readonly backToFormEvent = output();

  protected readonly icon = faCheckCircle;
  private readonly title = viewChild.required<ElementRef<HTMLElement>>('title');

  /**
   * Both injection and afterNextRender need the injection context that a constructor has. The
   * callback runs once, after the heading exists; reading the required view child earlier would
   * throw.
   */
  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    afterNextRender(() => {
      // The heading can take focus because of its tabindex of -1, which keeps it out of the Tab
      // order. Without preventScroll the browser would jump there at once and spoil the smooth
      // scroll that follows.
      this.title().nativeElement.focus({ preventScroll: true });
      host.scrollIntoView({ behavior: 'smooth', block: 'center' });
    });
  }
}
