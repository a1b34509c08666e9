import { ChangeDetectionStrategy, Component, type OnInit, inject, input, signal } from '@angular/core';
import { CustomerManager, type EntityUserType } from '../../../core/customer/customer-manager';
import { VornNetService } from '../../../core/rest/vorn-net.service';
import { SpinnerComponent } from '../../../kit/display/spinner.component';
import { ProblemOfDirective } from '../../../kit/forms/problem-of.directive';
import { jsonText } from '../../../shared/plain-data';
import { errorText } from '../../../shared/error-text';
import { historyEntry } from '../../../shared/history-entry';
import { PageAddress } from '../../../shared/page-address';
import { LOGIN_PAGE, onStoreSite } from '../../../shared/store-pages';

/** The token that the page's address had. Phones load a tab again by themselves. */
const TOKEN = 'passwordToken';
const USER_TYPES: readonly string[] = ['merchant_app_user', 'distributor_user'] satisfies EntityUserType[];

/** Where the link of a forgotten password leads: its owner chooses a new one. */
@Component({
  selector: 'qz-reset-password-page',
  imports: [ProblemOfDirective, SpinnerComponent],
  templateUrl: './reset-password-page.component.html',
  styleUrls: ['../../../kit/forms/text-field.css', './reset-password-page.component.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ResetPasswordPageComponent implements OnInit {
  /** What the link proves its owner with. */
  readonly token = input('');
  /** The kind of business user whose password is changed: "merchant_app_user" or "distributor_user". */
  readonly user_type = input<string>();

  private readonly customers = inject(CustomerManager);
  private readonly vornNet = inject(VornNetService);

  protected readonly notes = signal('');
  protected readonly isLoading = signal(false);
  protected readonly success = signal(false);
  protected readonly loginPage = onStoreSite(LOGIN_PAGE);

  ngOnInit(): void {
    const type = this.user_type();
    if (type && USER_TYPES.includes(type)) this.customers.storeUserType(type as EntityUserType);
    this.clearAddress();
  }

  protected async handleSubmit(password: string, confirmation: string): Promise<void> {
    if (this.isLoading()) return;
    this.isLoading.set(true);
    this.notes.set('');
    try {
      const token = this.token() || (historyEntry.get(TOKEN) as string | undefined) || '';
      await this.customers.sendOrFind(jsonText([token, password, confirmation]), (name) =>
        this.vornNet.Customer.newPassword(token, password, confirmation, { ...name }),
      );
      historyEntry.set(TOKEN, undefined);
      this.success.set(true);
    } catch (failure) {
      this.notes.set(errorText(failure));
    }
    this.isLoading.set(false);
  }

  /** Anybody who sees the address, or the browser's history, could choose a password too. */
  private clearAddress(): void {
    const address = new PageAddress();
    const secrets = [...address.url.searchParams].filter(([, value]) => value && value === this.token());
    if (!secrets.length) return;
    for (const [name] of secrets) address.remove(name);
    address.replaceState();
    historyEntry.set(TOKEN, this.token());
  }
}
