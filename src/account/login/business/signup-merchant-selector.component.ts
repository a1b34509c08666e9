/*
 * Lets a customer settle which store his new account belongs to: one of those handed in, or a new
 * one. The choice goes out together with the sign-up's params through CustomerManager, and the
 * outcome lands in the signals for success or error. After a success accountMade tells the parent.
 * The focus moves to the news or, while there is none, to the question.
 */
import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  inject,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { CustomerManager } from '../../../core/customer/customer-manager';
import { VornNetService } from '../../../core/rest/vorn-net.service';
import { SpinnerComponent } from '../../../kit/display/spinner.component';
import { afterDrawing } from '../../../kit/state/after-drawing';
import { BusinessCardComponent, type StoreRecord } from '../../../locations';
import { jsonText } from '../../../shared/plain-data';
import { errorText } from '../../../shared/error-text';
import type { SignupParams } from './signup-params';

/** Asks who signs up which of the stores that the server has found is his, or makes a new one. */
@Component({
  selector: 'qz-signup-merchant-selector',
  imports: [BusinessCardComponent, SpinnerComponent],
  templateUrl: './signup-merchant-selector.component.html',
  styleUrls: ['../../../kit/forms/link-button.css', './signup-merchant-selector.component.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SignupMerchantSelectorComponent {
  readonly merchants = input.required<readonly StoreRecord[]>();
  readonly params = input.required<SignupParams>();
  /**
   * Hands back params, so that the form can be filled again as it was.
   */
  readonly goBackToForm = output<SignupParams>();
  readonly accountMade = output();

  private readonly vornNet = inject(VornNetService);
  private readonly customers = inject(CustomerManager);
  private readonly question = viewChild<ElementRef<HTMLElement>>('question');
  private readonly news = viewChild<ElementRef<HTMLElement>>('news');

  protected readonly loading = signal(false);
  protected readonly errorMsg = signal('');
  protected readonly successMsg = signal('');

  constructor() {
    // Whatever was pressed is gone each time.
    afterDrawing(
      () => this.news() ?? this.question(),
      (text) => text?.nativeElement.focus(),
    );
  }

  /** Without a store he gets a new one. */
  protected async selectMerchant(store?: StoreRecord): Promise<void> {
    // A second press while a request is running is dropped, so one choice cannot be sent twice.
    if (this.loading()) return;
    this.loading.set(true);
    this.errorMsg.set('');
    // For a new store the id is undefined. The list of possible stores is not asked for again, as
    // the choice has been made.
    const request = { ...this.params(), merchant_id: store?.id, listPossibleMerchants: null };
    try {
      // What sendOrFind passes in is spread last, so it wins over the same fields of the request.
      const send = (name: object) => this.vornNet.MerchantUser.takeOwnershipOverMerchant({ ...request, ...name });
      this.successMsg.set(await this.customers.sendOrFind(jsonText(request), send));
      this.accountMade.emit();
    } catch (failure) {
      this.errorMsg.set(errorText(failure));
    }
    // Reached after a failure too, so that he can choose again.
    this.loading.set(false);
  }
}
