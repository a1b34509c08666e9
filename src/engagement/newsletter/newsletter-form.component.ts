/*
 * Lets a visitor subscribe, with the fields described in newsletterFields. Every change of the
 * form updates isFilled, which with the loading state and the final message decides whether
 * subscribe may run. It first looks for an objection if texts are wanted, and posts the entries
 * only without one. Apart from this, the colour of the button is fetched whenever the store's id
 * changes.
 */
import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  computed,
  effect,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { loadPatiently } from '../../shared/load-patiently';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { isOfAge } from '../../kit/age/of-age';
import { SpinnerComponent } from '../../kit/display/spinner.component';
import { FormFieldsComponent } from '../../kit/form-fields/form-fields.component';
import { buildFormSubmission } from '../../kit/form-fields/form-submission';
import { errorText } from '../../shared/error-text';
import { isSafeColour } from '../../shared/colours';
import { wordsOn } from '../../shared/legible';
import { newsletterFields } from './newsletter-fields';

/**
 * The raw value of the form is cast to this without a check, so the names must be the ids in
 * newsletterFields.
 */
interface Entered {
  readonly email: string;
  readonly given_name: string;
  readonly last_name: string;
  /**
   * A list of what is ticked, so "no" is an empty list and its length is what counts.
   */
  readonly sms_opt_in: readonly string[];
  readonly phone: string;
  readonly date_of_birth: string;
  readonly available_topics?: readonly string[];
}

/** Signs a visitor up for the store's newsletter, and for texts if he likes. */
@Component({
  selector: 'qz-newsletter-form',
  imports: [FormFieldsComponent, SpinnerComponent],
  templateUrl: './newsletter-form.component.html',
  styleUrl: './newsletter-form.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NewsletterFormComponent {
  /** Colour of a supplier's title, or a style class for it whose name holds "qz-". */
  readonly titleColor = input<string | null>();

  private readonly config = inject(ConfigManagerService);
  private readonly vornNet = inject(VornNetService);

  protected readonly isSupplier = computed(() => this.config.businessType === 'supplier');
  /**
   * 'qz-primary-alt-color' is taken as a class, while 'rgb(1, 2, 3)' leaves this empty.
   */
  protected readonly titleClass = computed(() => (this.titleColor()?.includes('qz-') ? this.titleColor()! : ''));
  protected readonly promotion = computed(() => this.config.config?.firstPurchasePromotion?.description);
  private readonly topics = computed(() => this.config.availableTopics ?? []);
  protected readonly fields = computed(() => newsletterFields(this.topics()));
  /** Its controls are the same whatever the store writes about. */
  protected readonly formSubmission = buildFormSubmission(newsletterFields([{ name: '' }]));

  protected readonly buttonColor = signal<string | undefined>(undefined);
  /**
   * The words on the button follow its ground; without a ground they keep their usual colour too.
   */
  protected readonly wordColor = computed(() => {
    const ground = this.buttonColor();
    return ground && wordsOn(ground);
  });
  protected readonly isLoading = signal(false);
  protected readonly signupMessage = signal('');
  protected readonly signupErrorMessage = signal('');
  /**
   * The form's validity is no signal, so isReady would not notice a change without this copy.
   */
  private readonly isFilled = signal(false);
  /**
   * The message of success stays, which keeps the same form from being sent twice.
   */
  protected readonly isReady = computed(() => this.isFilled() && !this.isLoading() && !this.signupMessage());

  private readonly end = viewChild.required<ElementRef<HTMLElement>>('end');

  constructor() {
    // The fields change each other's rules before they are done with a change.
    const changes = this.formSubmission.valueChanges.subscribe(() =>
      queueMicrotask(() => this.isFilled.set(this.formSubmission.valid)),
    );
    inject(DestroyRef).onDestroy(() => changes.unsubscribe());
    // Narrows the configuration to the id, so that the effect does not fetch again when only
    // something else in it changes.
    const merchantId = computed(() => this.config.merchantId);
    effect(() => void this.loadColor(merchantId()));
  }

  protected async subscribe(): Promise<void> {
    if (!this.isReady()) return;
    // Read once before any waiting, so the check and the request work on the same entries.
    const entered = this.formSubmission.getRawValue() as unknown as Entered;
    // The fields rest meanwhile, and the button too: whoever goes on by key begins here.
    this.end().nativeElement.focus();
    this.isLoading.set(true);
    this.signupErrorMessage.set('');
    try {
      // Who wants no texts is asked for neither age nor number.
      const objection = entered.sms_opt_in.length ? await this.objectionToTexts(entered) : '';
      this.signupErrorMessage.set(objection);
      if (!objection) {
        await this.signUp(entered);
        this.signupMessage.set('Thank you for signing up!');
      }
    } catch (failure) {
      this.signupErrorMessage.set(errorText(failure));
    }
    // Follows success, objection and failure alike, so that after the last two one can try again.
    this.isLoading.set(false);
  }

  /**
   * The form has a control for topics even if the store has none, so its value counts only when
   * there are some. With Tastings and texts ticked the tags are website_newsletter, Tastings and
   * request_sms_optin. Names left empty are sent as a single space.
   */
  private signUp({ email, given_name, last_name, phone, sms_opt_in, available_topics = [] }: Entered) {
    return this.vornNet.postProspectiveCustomer(
      { id: this.config.merchantId },
      {
        email,
        name: `${given_name} ${last_name}`,
        phone,
        tags_array: [
          'website_newsletter',
          ...(this.topics().length ? available_topics : []),
          ...(sms_opt_in.length ? ['request_sms_optin'] : []),
        ],
      },
    );
  }

  /** Why the store may or can not send texts to somebody. */
  private async objectionToTexts({ date_of_birth, phone }: Entered): Promise<string> {
    // The age comes first, so the code that reads phone numbers is loaded only when it is needed.
    if (!isOfAge(date_of_birth)) return 'You must be over 21';
    const { readPhone } = await loadPatiently(() => import('../../kit/phone/phone-number'));
    return readPhone(phone).isValid ? '' : 'Please enter a valid American phone number';
  }

  /** Without it the button has the look of all others. */
  private async loadColor(merchantId: string | number | undefined): Promise<void> {
    if (merchantId === undefined) return;
    // A failed request counts as a store without a colour and is not shown to the visitor.
    const answer = await this.vornNet.getMerchant(merchantId).catch(() => undefined);
    const colour = answer?.merchant.storefront_info?.colors?.alt_color;
    // A colour that is missing or not accepted also removes the one set for an earlier store.
    this.buttonColor.set(isSafeColour(colour) ? colour : undefined);
  }
}
