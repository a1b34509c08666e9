/*
 * Turns a provider's sign-in into the answer of a form field. The social frame reports start,
 * failure and success: the first two only change the status line, while success hands its token to
 * take(), which enters it as the field's value. As long as a required field has no value,
 * objection() puts a visually hidden input in the template that carries the complaint.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, signal } from '@angular/core';
import { FieldProblemComponent } from '../../../kit/form-fields/field-problem.component';
import { FORM_FIELD, FormFieldDirective } from '../../../kit/form-fields/form-field.directive';
import { ObjectionDirective } from '../../../kit/form-fields/objection.directive';
import { SocialFrameComponent } from '../../social/social-frame.component';
import type { SocialProvider } from '../../social/social-messages';

const NAMES: Readonly<Record<SocialProvider, string>> = { google: 'Google', facebook: 'Facebook' };

/** The button of a provider as a field of a form: its answer is what the provider vouches for the visitor with. */
@Component({
  selector: 'qz-social-login-button-input',
  imports: [FieldProblemComponent, ObjectionDirective, SocialFrameComponent],
  template: `
    <input type="hidden" [id]="frame.field().id" [value]="frame.value() ?? ''" />
    @if (objection(); as words) {
      <input
        class="qz-visually-hidden"
        tabindex="-1"
        autocomplete="off"
        [attr.aria-label]="words"
        [qzObjection]="words"
      />
    }
    <div class="qz-band">
      <qz-social-frame
        [providers]="[provider()]"
        (started)="status.set('Login initiated...')"
        (failed)="status.set($event)"
        (succeeded)="take($event.token)"
      />
    </div>
    <p role="status">{{ status() }}</p>
    <qz-field-problem />
  `,
  styles: `
    :host {
      position: relative;
      display: block;
    }
    .qz-band {
      height: 50px;
      overflow: hidden;
    }
    p {
      margin: 0;
      font-size: var(--qz-text-1);
    }
  `,
  hostDirectives: [FORM_FIELD],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SocialLoginButtonInputComponent {
  readonly provider = input.required<SocialProvider>();

  protected readonly frame = inject(FormFieldDirective);
  protected readonly status = signal('');

  protected readonly objection = computed(() =>
    this.frame.isRequired() && !this.frame.value() ? `Please continue with ${NAMES[this.provider()]} first` : '',
  );

  protected take(token: string): void {
    // Clears what an earlier failed attempt left behind, so no old message stands beside a valid
    // answer.
    this.status.set('');
    this.frame.problem.set('');
    this.frame.enter(token);
  }
}
