/*
 * Offers the shared social login button as a form field, with the provider fixed to Facebook and
 * the field's settings passed through.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { FORM_FIELD, FormFieldDirective } from '../../../kit/form-fields/form-field.directive';
import { SocialLoginButtonInputComponent } from './social-login-button-input.component';

@Component({
  selector: 'qz-facebook-login-button-input',
  imports: [SocialLoginButtonInputComponent],
  template: `<qz-social-login-button-input
    provider="facebook"
    [field]="frame.field()"
    [formSubmission]="frame.formSubmission()"
    [showFieldName]="frame.showFieldName()"
  />`,
  hostDirectives: [FORM_FIELD],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FacebookLoginButtonInputComponent {
  /**
   * Comes from the host directive on this same element; its signals feed the inner button.
   */
  protected readonly frame = inject(FormFieldDirective);
}
