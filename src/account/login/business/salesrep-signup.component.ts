import { ChangeDetectionStrategy, Component } from '@angular/core';

/** Representatives get their account from the distributor. */
@Component({
  selector: 'qz-login-salesrep-signup',
  template: `<p>You don’t have a Sales rep account yet, Please contact us to proceed.</p>`,
  styles: `
    p {
      margin: 0;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SalesrepSignupComponent {}
