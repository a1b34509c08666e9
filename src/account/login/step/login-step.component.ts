import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  ViewEncapsulation,
  afterNextRender,
  booleanAttribute,
  computed,
  inject,
  input,
  signal,
} from '@angular/core';
import { SpinnerComponent } from '../../../kit/display/spinner.component';
import { SafeHtmlDirective } from '../../../kit/html/safe-html.directive';
import { errorText } from '../../../shared/error-text';
import { LoginFlow } from '../login-flow';
import { AdvisedFailure } from './advised-failure';

/** Gives what stands in the field of that name now. Password managers fill fields without telling anybody. */
export type FieldReader = (name: string) => string;

let errors = 0;

/**
 * One step of signing in or up: a form around the fields that stand in it, one request at a time, and what went wrong.
 *
 * The first field gets the focus, unless somebody is busy elsewhere. Fields have a label around them and a name. One that
 * a refusal is about takes `errorId()` as its `aria-describedby`. What stands under the button has the attribute `below`.
 */
@Component({
  selector: 'qz-login-step',
  imports: [SafeHtmlDirective, SpinnerComponent],
  template: `
    <form [attr.aria-busy]="isBusy() || null" (submit)="submit($event)">
      <ng-content />
      <button type="submit" class="qz-button-solid" [attr.data-hook]="hook()" [disabled]="!canSend()">
        @if (isWaiting()) {
          <qz-spinner />
        }
        <span [class.qz-visually-hidden]="isWaiting() && !busyLabel()">{{
          (isWaiting() && busyLabel()) || label()
        }}</span>
      </button>
      @if (error(); as words) {
        <p class="qz-login-error" role="alert" [id]="ownErrorId">
          {{ words }}
          @if (advice(); as markup) {
            <span [safeHtml]="markup"></span>
          }
        </p>
      }
      <ng-content select="[below]" />
    </form>
  `,
  styleUrl: './login-step.component.css',
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LoginStepComponent {
  /** Of the button that sends the form. */
  readonly label = input.required<string>();
  readonly busyLabel = input('');
  /** By which tests find the button. */
  readonly hook = input<string>();
  /** Whether all is there that the browser can't ask for by itself, such as the answer to a challenge. */
  readonly isReady = input(true);
  /** The page is covered while the form is sent, so its button need not show that too. */
  readonly isCovered = input(false, { transform: booleanAttribute });
  /** Sends the form. What it fails with is shown. */
  readonly send = input.required<(field: FieldReader) => PromiseLike<unknown>>();

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly flow = inject(LoginFlow);
  protected readonly ownErrorId = `qz-login-error-${++errors}`;
  protected readonly isBusy = signal(false);
  protected readonly isWaiting = computed(() => this.isBusy() && !this.isCovered());
  protected readonly canSend = computed(() => this.isReady() && !this.isBusy() && this.flow.state() === 'open');

  readonly error = signal('');
  protected readonly advice = signal('');
  readonly errorId = computed(() => (this.error() ? this.ownErrorId : null));

  constructor() {
    afterNextRender(() => this.takeFocus());
  }

  protected async submit(event: Event): Promise<void> {
    event.preventDefault();
    if (!this.canSend()) return;
    const fields = new FormData(event.target as HTMLFormElement);
    const focused = document.activeElement as HTMLElement | null;
    this.isBusy.set(true);
    this.error.set('');
    try {
      await this.send()((name) => String(fields.get(name) ?? ''));
    } catch (failure) {
      this.error.set(errorText(failure));
      this.advice.set(failure instanceof AdvisedFailure ? failure.advice : '');
    } finally {
      this.isBusy.set(false);
    }
    // The button had to let go of it. Where nothing has changed, one goes on there.
    if (this.canSend()) setTimeout(() => this.isFocusFree() && focused?.focus());
  }

  private takeFocus(): void {
    if (this.isFocusFree()) this.host.querySelector<HTMLElement>('input:not([tabindex="-1"])')?.focus();
  }

  /** Headings are only there to be read out. */
  private isFocusFree(): boolean {
    const { activeElement } = document;
    return !activeElement || activeElement === document.body || activeElement.matches('[tabindex="-1"]');
  }
}
