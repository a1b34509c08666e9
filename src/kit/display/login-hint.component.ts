import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { LOGIN_PAGE, onStoreSite } from '../../shared/store-pages';

/** Stands in the place of what somebody can only see once he has signed in, and leads him there. */
@Component({
  selector: 'qz-login-hint',
  template: `<a [href]="page">Log in</a> to see your {{ what() }}`,
  styles: `
    :host {
      display: block;
      text-align: center;
    }
    a {
      padding-block: var(--qz-space-3);
      color: inherit;
      font-weight: var(--qz-weight-strong);
      text-decoration: underline;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LoginHintComponent {
  /** What waits for him: "favorites". */
  readonly what = input.required<string>();
  protected readonly page = onStoreSite(LOGIN_PAGE);
}
