import { ChangeDetectionStrategy, Component } from '@angular/core';
import { PageNavigationDirective } from '../../kit/navigation/page-navigation.directive';

/** Stands in the place of a form that only customers may fill in. */
@Component({
  selector: 'qz-sign-up',
  imports: [PageNavigationDirective],
  template: `<p>Please login or create an account to view this form</p>
    <a class="qz-button-solid" qzPageNavigation="LOGIN">Login / Create an Account</a>`,
  styles: `
    :host {
      display: grid;
      gap: var(--qz-space-4);
      justify-items: center;
      padding-block: var(--qz-space-6);
      text-align: center;
    }
    p {
      margin: 0;
    }
    a {
      display: inline-flex;
      align-items: center;
      text-decoration: none;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SignUpPromptComponent {}
