import { ChangeDetectionStrategy, Component, ElementRef, computed, effect, inject, signal } from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { CustomerManager } from '../../core/customer/customer-manager';
import type { FormField } from '../../core/rest/answers/form-answers';
import { isRefusal } from '../../core/rest/request-outcome';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { ContentLoadingPlaceholderComponent } from '../../kit/display/content-loading-placeholder.component';
import { FormFieldsComponent } from '../../kit/form-fields/form-fields.component';
import { type FormSubmission, buildFormSubmission, controlOf } from '../../kit/form-fields/form-submission';
import { PageNavigationDirective } from '../../kit/navigation/page-navigation.directive';
import { afterDrawing } from '../../kit/state/after-drawing';
import { whenKnown } from '../../kit/state/when-known';
import { jsonText } from '../../shared/plain-data';
import { errorText } from '../../shared/error-text';
import { firstField } from './first-field';
import { formData } from './form-data';
import { loginFields } from './login-fields/login-fields';

type State = Readonly<Record<string, unknown>>;

interface Step {
  readonly fields: readonly FormField[];
  readonly group: FormSubmission;
}

/** Only such fields speak to the server. */
const PREFIX = 'signup_field_';
/** What a provider vouches for goes on by itself, as soon as it is there. */
const TOKEN_FIELDS = ['signup_field_facebook_login_token', 'signup_field_google_login_token'];
const SEND_DELAY_MS = 500;

const isReading = ({ type }: FormField) => /^text[ _]block$/.test(type);

/** A sign-up whose steps the server decides: it gets what was entered, and says what to ask next. */
@Component({
  selector: 'qz-login-unified-signup',
  imports: [ContentLoadingPlaceholderComponent, FormFieldsComponent, PageNavigationDirective],
  templateUrl: './unified-signup.component.html',
  styleUrl: './unified-signup.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class UnifiedSignupComponent {
  private readonly config = inject(ConfigManagerService);
  protected readonly loginFields = loginFields(this.config);
  protected readonly step = signal<Step | undefined>(undefined);
  protected readonly engineReady = signal(true);
  protected readonly errorMessage = signal('');
  /** Businesses sign up with their licence, which this sign-up knows nothing of. */
  protected readonly isForBusinesses = computed(() => this.config.portfolioMode);

  private readonly vornNet = inject(VornNetService);
  private readonly customers = inject(CustomerManager);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  /** What gets the focus back, which a step loses while it is locked. */
  private readonly nextFocus = signal<{ readonly field: HTMLElement | null } | undefined>(undefined);
  /** The server's own notes. They hold what was entered before, so they are kept nowhere else. */
  private signupState: State = {};
  private readonly sentTokens = new Set<unknown>();

  constructor() {
    effect((onCleanup) => {
      const group = this.step()?.group;
      const changes = group?.valueChanges.subscribe(() => this.sendNewToken(group));
      onCleanup(() => changes?.unsubscribe());
    });
    afterDrawing(this.nextFocus, (next) => next && this.focus(next.field ?? firstField(this.host)));
    whenKnown(
      () => this.config.actualEntity !== undefined || undefined,
      () => {
        if (!this.isForBusinesses()) void this.fetchNextStep();
      },
    );
  }

  /** Sends what was entered, once the browser has found nothing missing. A button of the step says which one it was. */
  protected async triggerSubmit(event?: SubmitEvent): Promise<void> {
    event?.preventDefault();
    const group = this.step()?.group;
    if (!group || !this.engineReady()) return;
    this.engineReady.set(false);
    const focused = document.activeElement as HTMLElement | null;
    const button = event?.submitter?.id;
    const [answers] = await Promise.all([
      formData(group).catch((failure: unknown) => this.errorMessage.set(errorText(failure))),
      new Promise((over) => setTimeout(over, SEND_DELAY_MS)),
    ]);
    if (!answers) return this.engineReady.set(true);
    const values = Object.entries(answers).filter(([name]) => name.startsWith(PREFIX));
    await this.fetchNextStep({ ...Object.fromEntries(values), ...(button && { [button]: 'triggered' }) });
    this.nextFocus.set({ field: this.errorMessage() ? focused : null });
  }

  protected async fetchNextStep(values: State = {}): Promise<void> {
    this.engineReady.set(false);
    try {
      const state = { ...this.signupState, ...values };
      const answer = await this.customers.sendOrFind(jsonText(state), (name) =>
        this.vornNet.Customer.unifiedSignup(state, { ...name }),
      );
      this.signupState = (answer.signup_state ?? {}) as State;
      this.setupFormSubmission((answer.signup_elements ?? []) as readonly FormField[]);
      this.errorMessage.set('');
    } catch (failure) {
      this.errorMessage.set(errorText(failure));
      // The server may have signed the visitor in all the same.
      if (!isRefusal(failure)) void this.customers.refreshCustomer();
    }
    this.engineReady.set(true);
  }

  private setupFormSubmission(fields: readonly FormField[]): void {
    const group = buildFormSubmission(fields);
    for (const [name, value] of Object.entries(this.signupState)) {
      const control = controlOf(group, name);
      if (TOKEN_FIELDS.includes(name)) this.sentTokens.add(value);
      control?.setValue(value);
      // Somebody has entered it in an earlier step: the field does not begin anew.
      control?.markAsDirty();
    }
    this.step.set({ fields, group });
    // Nothing is left to ask: the server may have signed the visitor in.
    if (fields.every(isReading)) void this.customers.refreshCustomer();
  }

  private focus(field: HTMLElement | null): void {
    (field ?? this.host.querySelector<HTMLElement>('.qz-step'))?.focus();
  }

  private sendNewToken(group: FormSubmission): void {
    const token = TOKEN_FIELDS.map((name) => controlOf(group, name)?.value).find(
      (value) => value && !this.sentTokens.has(value),
    );
    if (!token || !this.engineReady()) return;
    this.sentTokens.add(token);
    void this.triggerSubmit();
  }
}
