/*
 * Takes a form's template, either passed in or loaded by id, and lets the visitor fill it in and
 * send it. load() gets the template and hands it to open(), which builds the answers, fills in
 * what is known and sets the form and group signals. From these, the customer and the submission
 * id, view chooses between prompt, fields and success. submitForm() sends the answers once the
 * group is valid and no captcha holds them back. A change of customer and clearSubmission() both
 * go through open() again, so the answers start anew.
 */
import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  Injector,
  afterNextRender,
  computed,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { CustomerManager } from '../../core/customer/customer-manager';
import { DialogOpener } from '../../core/dialogs/dialog-opener';
import { CustomerModel, alike } from '../../core/models/customer';
import type { Identifier } from '../../core/models/product-record';
import type { FormTemplate } from '../../core/rest/answers/form-answers';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { type ToastHandle, ToastService } from '../../core/toasts/toast.service';
import { SpinnerComponent } from '../../kit/display/spinner.component';
import { FormFieldsComponent } from '../../kit/form-fields/form-fields.component';
import { type FormSubmission, buildFormSubmission } from '../../kit/form-fields/form-submission';
import { CaptchaElementComponent } from '../../kit/outside/captcha-element.component';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import { readInput } from '../../kit/state/record-input';
import { onSignInAgain } from '../../kit/state/session-break';
import { whenKnown } from '../../kit/state/when-known';
import { jsonText } from '../../shared/plain-data';
import { errorText } from '../../shared/error-text';
import { Logger } from '../../shared/logger';
import { settings } from '../../shared/settings';
import { firstField } from './first-field';
import { formData } from './form-data';
import { FormSuccessComponent } from './form-success.component';
import { loginFields } from './login-fields/login-fields';
import { prefill } from './prefill';
import { SignUpPromptComponent } from './sign-up-prompt.component';

/**
 * Only these two values move the form: column falls back to 'center' for anything else, a missing
 * alignment included.
 */
const ALIGNMENTS: Readonly<Record<string, string>> = { left: 'start', right: 'end' };

/** A form as the store has defined it: its fields, when they show, and its look. */
@Component({
  selector: 'qz-form',
  imports: [
    CaptchaElementComponent,
    FormFieldsComponent,
    FormSuccessComponent,
    LoadFailureComponent,
    SignUpPromptComponent,
    SpinnerComponent,
  ],
  templateUrl: './form.component.html',
  styleUrls: ['../../kit/forms/link-button.css', './form.component.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FormComponent {
  static readonly needs = ['form-id or passed-form-object'] as const;
  /**
   * These are names of public members below, so renaming one there means changing it here too.
   */
  static readonly readable = ['submissionData', 'reportValidity'];

  /** The form to load. */
  readonly formId = input<Identifier | null>();
  /** A whole form, in place of one that is loaded. */
  readonly passedFormObject = input<FormTemplate | string | null>();
  /** "true": once the form has been sent, every open dialog closes. */
  readonly closePopupAfterSubmit = input<string | null>();

  /**
   * Injects the configuration itself, because fields are initialised in order and this.config is
   * not set until further down.
   */
  protected readonly loginFields = loginFields(inject(ConfigManagerService));
  protected readonly form = signal<FormTemplate | undefined>(undefined);
  protected readonly group = signal<FormSubmission | undefined>(undefined);
  protected readonly shouldShowError = signal(false);
  protected readonly isSubmitting = signal(false);
  protected readonly submissionId = signal<Identifier | undefined>(undefined);
  protected readonly captchaToken = signal('');
  protected readonly captchaError = signal('');
  /**
   * Begins as an empty customer, so that mayFill and prefill can read it before anybody is known.
   */
  private readonly customer = signal(new CustomerModel());
  private readonly isPassed = signal(false);

  private readonly config = inject(ConfigManagerService);
  private readonly vornNet = inject(VornNetService);
  private readonly customers = inject(CustomerManager);
  private readonly dialogs = inject(DialogOpener);
  private readonly toasts = inject(ToastService);
  private readonly captcha = viewChild(CaptchaElementComponent);
  private readonly formElement = viewChild<ElementRef<HTMLFormElement>>('formElement');
  private readonly end = viewChild<ElementRef<HTMLElement>>('end');
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  /**
   * The message about the last failed sending. It does not close by itself, so the handle is kept
   * for the next attempt or a new sign-in to close it.
   */
  private refusal?: ToastHandle;

  protected readonly styles = computed(() => this.form()?.template.styles ?? {});
  /**
   * A width needs both its number and its unit: 80 with '%' gives '80%', while 80 alone gives
   * '500px'.
   */
  protected readonly column = computed(() => {
    const { alignment, width_value, width_value_type } = this.styles();
    return {
      width: width_value && width_value_type ? `${width_value}${width_value_type}` : '500px',
      place: ALIGNMENTS[String(alignment)] ?? 'center',
    };
  });
  /**
   * While no form is there yet this is true, so the prompt does not show during loading. A passed
   * form is never held back by requires_logged_in_customer.
   */
  private readonly mayFill = computed(
    () => this.isPassed() || !this.form()?.requires_logged_in_customer || this.customer().isLoggedIn,
  );
  /**
   * The prompt goes before success: after a logout, a form for customers shows the prompt even if
   * it has been sent. The id is compared with undefined, so an id of 0 still counts as sent.
   */
  protected readonly view = computed(() => {
    if (!this.mayFill()) return 'prompt';
    return this.submissionId() === undefined ? 'fill-in' : 'success';
  });
  /** Apps have no strangers, and where the check is switched off nobody could ever pass it. */
  protected readonly needsCaptcha = computed(
    () => !this.config.isMobileApp && !this.form()?.allow_no_captcha_submission && settings.captchaScript !== '',
  );
  /**
   * A token does not help as long as an error is set beside it.
   */
  protected readonly isHeldBack = computed(
    () => this.needsCaptcha() && (!this.captchaToken() || this.captchaError() !== ''),
  );

  constructor() {
    inject(DestroyRef).onDestroy(this.customers.onChange((customer) => this.follow(customer)));
    // Gives true or undefined, but not false. A passed form can be opened without the entity,
    // while getForm() needs it.
    whenKnown(
      () => Boolean(this.passedFormObject() || this.config.actualEntity) || undefined,
      () => void this.load(),
    );
    onSignInAgain(() => this.refusal?.close());
  }

  /** What somebody has entered, for a page that sends it by itself. */
  get submissionData(): { readonly isValid: boolean; readonly dataPromise?: Promise<Record<string, unknown>> } {
    const group = this.group();
    return group?.valid ? { isValid: true, dataPromise: formData(group) } : { isValid: false };
  }

  /** Has the browser say what is missing. A field may have the name of this very function. */
  readonly reportValidity = (): boolean => {
    const form = this.formElement()?.nativeElement;
    return form ? HTMLFormElement.prototype.reportValidity.call(form) : false;
  };

  /** Whoever leaves takes along what he has entered, and what was filled in for him. */
  private follow(customer: CustomerModel): void {
    // Both are read before the signal is set, or the old id would be lost. Somebody without an id
    // who signs in keeps what he has entered; only when a known id gives way to a different one is
    // the form opened anew.
    const [{ id }, form] = [this.customer(), this.form()];
    this.customer.set(customer);
    if (form && id != null && !alike(id, customer.id)) this.open(form);
  }

  /**
   * Clears an earlier error first, so it can be called again after a failure. A passed form skips
   * loadForm(), and with it the request for the current user.
   */
  protected async load(): Promise<void> {
    this.shouldShowError.set(false);
    const passed = readInput(this.passedFormObject())?.record;
    this.isPassed.set(passed !== undefined);
    try {
      this.open(passed ?? (await this.loadForm()));
    } catch (failure) {
      Logger.error('ERROR LOADING FORM', errorText(failure));
      this.shouldShowError.set(true);
    }
  }

  /** The form and its user load at the same time: both are needed before anything can be filled in. */
  private async loadForm(): Promise<FormTemplate> {
    // Started before the form is awaited, so the two requests overlap. A failure here is
    // swallowed: the form then opens with the customer known so far.
    const user = this.vornNet.Customer.getCurrentUser().then(
      (record) => this.customer.set(new CustomerModel(record)),
      () => undefined,
    );
    const form = await this.vornNet.forms.getForm(this.formId()!, this.config.actualEntity);
    // The customer must be set before load() goes on to open(), since prefill() reads it there.
    await user;
    return form;
  }

  protected async submitForm(): Promise<void> {
    const [form, group] = [this.form(), this.group()];
    // A button of the store's own, or the enter key, gets past one that is off.
    if (!form || !group?.valid || this.isSubmitting()) return;
    // Happens before the captcha is looked at, so the focus moves even when nothing is sent yet.
    this.end()?.nativeElement.focus();
    if (this.isHeldBack()) return;
    // Set before the first await, so a second call in the meantime ends at the guard above.
    this.isSubmitting.set(true);
    this.refusal?.close();
    try {
      const data = await formData(group);
      // The text joins the form's id and its answers, so equal answers to two different forms do
      // not count as the same sending.
      const { id } = await this.customers.sendOrFind(`form ${form.id} ${jsonText(data)}`, (name) =>
        this.vornNet.forms.submitForm(form.id, data, this.captchaToken() || undefined, { ...name }),
      );
      this.submissionId.set(id);
      // The token has been used. After clearSubmission() a form that needs the captcha is
      // therefore held back until a new one comes.
      this.captchaToken.set('');
      if (this.closePopupAfterSubmit() === 'true') this.dialogs.closeAll();
    } catch (failure) {
      this.refusal = this.toasts.error(errorText(failure), { autoClose: false });
      this.askAgain();
    }
    // Reached after success and failure alike, as the catch block does not throw again.
    this.isSubmitting.set(false);
  }

  /** A token serves only once. */
  protected askAgain(): void {
    this.captchaError.set('');
    this.captcha()?.resetCaptcha();
  }

  protected clearSubmission(): void {
    this.submissionId.set(undefined);
    // Uses the template already held, so nothing is requested, and builds an empty group that is
    // prefilled again.
    this.open(this.form()!);
    // The fields are drawn only after the signals have changed, so the focus has to wait. The
    // injector is passed because this runs outside an injection context.
    afterNextRender(() => firstField(this.host)?.focus(), { injector: this.injector });
  }

  /**
   * The group is filled before either signal is set, so whoever reads them gets the known answers
   * along with the fields.
   */
  private open(form: FormTemplate): void {
    const { fields } = form.template;
    const group = buildFormSubmission(fields);
    prefill(group, fields, this.customer());
    this.form.set(form);
    this.group.set(group);
  }
}
