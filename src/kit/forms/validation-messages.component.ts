import { ChangeDetectionStrategy, Component, afterNextRender, effect, input, signal } from '@angular/core';
import { faCheck } from '@fortawesome/free-solid-svg-icons/faCheck';
import { IconComponent } from '../../core/display/icon.component';
import { validationMessage } from './validation-message';

let blocks = 0;

/**
 * Stands under a required field and says what is wrong with it, in place of the browser's own bubble, once the field was
 * left or the form was to be sent; while all is well it shows a check mark. Its line is there from the start, so that no
 * button moves away from the finger that is about to press it.
 */
@Component({
  selector: 'qz-validation-messages',
  imports: [IconComponent],
  template: `@if (message(); as words) {
      {{ words }}
    } @else if (isValid() && !words()) {
      <qz-icon [icon]="check" />
    }`,
  styles: `
    :host {
      display: block;
      min-height: calc(var(--qz-line) * 1em);
      margin-top: var(--qz-space-1);
      color: var(--qz-bad);
      font-size: var(--qz-text-1);
    }
    qz-icon {
      color: var(--qz-good);
    }
  `,
  host: { '[id]': 'id' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ValidationMessagesComponent {
  readonly of = input.required<HTMLInputElement>();
  /** The field that has to hold the same. */
  readonly matches = input<HTMLInputElement>();
  /** One sentence for whatever is wrong. It waits until the form was to be sent. */
  readonly words = input<string>();

  protected readonly id = `qz-validation-${++blocks}`;
  protected readonly check = faCheck;
  protected readonly message = signal('');
  protected readonly isValid = signal(false);
  private isTold = false;

  constructor() {
    afterNextRender(() => this.follow(this.of()));
    effect(() => this.of().setAttribute('aria-invalid', String(this.message() !== '')));
  }

  /** Begins anew with a field that was emptied for another entry. */
  reset(): void {
    this.isTold = false;
    this.look();
  }

  private follow(field: HTMLInputElement): void {
    field.setAttribute('aria-describedby', this.id);
    // The other field of a pair counts too.
    for (const change of ['input', 'change']) field.form?.addEventListener(change, () => this.look());
    field.addEventListener('blur', () => {
      this.isTold ||= !this.words();
      this.look();
    });
    field.addEventListener('invalid', (event) => {
      event.preventDefault();
      this.isTold = true;
      this.look();
      if (field.form?.querySelector('input:invalid') === field) field.focus();
    });
    this.look();
  }

  private look(): void {
    const field = this.of();
    const other = this.matches();
    const isUnlike = other !== undefined && other.value !== field.value;
    if (other) field.setCustomValidity(isUnlike ? 'different' : '');
    this.isValid.set(field.validity.valid);
    const message = validationMessage(field, isUnlike);
    this.message.set(this.isTold && message ? (this.words() ?? message) : '');
  }
}
