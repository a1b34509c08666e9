/*
 * Shows the sign-up form and hands what was entered to whoever opened the dialog; it does not send
 * the sign-up itself. On submit the fields are read, somebody too young is led to another page,
 * and otherwise the dialog closes with the store and the values. When the sending fails, the
 * opener can pass those values in again as dialog data, and the form starts from them.
 */
import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { faXmark } from '@fortawesome/free-solid-svg-icons/faXmark';
import { ConfigManagerService } from '../../../core/configuration/config-manager.service';
import { IconComponent } from '../../../core/display/icon.component';
import { VornNetService } from '../../../core/rest/vorn-net.service';
import { isOfAge, isSlip } from '../../../kit/age/of-age';
import { ObjectionDirective } from '../../../kit/form-fields/objection.directive';
import { EMAIL_PATTERN } from '../../../kit/forms/email';
import { assetAddress } from '../../../shared/assets';
import { leavePage } from '../../../shared/leave-page';
import type { EntityReference } from '../../../shared/rest-path';
import { settings } from '../../../shared/settings';
import { onStoreSite } from '../../../shared/store-pages';

export interface OptinValues {
  readonly email: string;
  /**
   * The type allows nothing but `true`: this form cannot express a sign-up without the e-mails.
   */
  readonly email_notifications: true;
  readonly phone: string;
  /** YYYY-MM-DD */
  readonly date_of_birth: string;
}

/** What the dialog closes with when somebody signs up. */
export interface OptinEntry {
  /**
   * Taken at the moment of submitting, so the request goes to the store that was current then.
   */
  readonly entity: EntityReference;
  readonly formVals: OptinValues;
}

/** Asks for what the store needs to send its offers. The browser itself says what is missing. */
@Component({
  selector: 'qz-email-optin-popup',
  imports: [IconComponent, ObjectionDirective],
  templateUrl: './email-optin-popup.component.html',
  styleUrls: ['../../../kit/forms/text-field.css', '../popup.css', './email-optin-popup.component.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EmailOptinPopupComponent {
  private readonly config = inject(ConfigManagerService);
  private readonly vornNet = inject(VornNetService);
  /** Without one the popup is only looked at. */
  private readonly dialog = inject<DialogRef<OptinEntry | false>>(DialogRef, { optional: true });

  /**
   * Holds nothing at the first opening, and the values of the last submit after a failed sending.
   */
  protected readonly typed = inject<OptinValues | null>(DIALOG_DATA, { optional: true });
  protected readonly cross = faXmark;
  protected readonly picture = assetAddress('sf_assets/sms_signup_image.png');
  protected readonly emailPattern = EMAIL_PATTERN;
  /**
   * An optional 1, then three, three and four digits with at most one separator between the
   * groups, besides the brackets. Both (914) 555-0114 and 9145550114 match; a number of nine
   * digits does not.
   */
  protected readonly phonePattern = '^(1)?[\\.\\- ]?\\(?(\\d{3})\\)?[\\.\\- ]?(\\d{3})[\\.\\- \\)]?(\\d{4})$';

  protected readonly birthday = signal(this.typed?.date_of_birth ?? '');
  protected readonly objection = computed(() => {
    const birthday = this.birthday();
    // Nobody is sent away for a slip of the keyboard.
    if (isSlip(birthday)) return 'Please check the year';
    // The age is objected to here only when the settings name no page for it. Otherwise `optin`
    // leads there, and an empty field gets no objection from here.
    const isTold = settings.responsibleDrinkingPage === '' && birthday !== '' && !isOfAge(birthday);
    return isTold ? 'You must be over 21' : '';
  });
  protected readonly terms = signal<string | null | undefined>(undefined);
  protected readonly privacy = signal<string | null | undefined>(undefined);

  constructor() {
    const id = this.config.actualEntity?.id;
    if (id === undefined) return;
    // The two pages are asked for separately, so that one failing does not cost the other its
    // link.
    this.vornNet.getTermsOfServicePage(id).then(({ url }) => this.terms.set(url), ignore);
    this.vornNet.getPrivacyPolicyPage(id).then(({ url }) => this.privacy.set(url), ignore);
  }

  protected dismiss(): void {
    // `false` tells the opener that there is no entry, which ends the sign-up.
    this.dialog?.close(false);
  }

  /** Read from the fields: some password managers fill them without telling anybody. */
  protected optin(form: HTMLFormElement): void {
    const entity = this.config.actualEntity;
    // Comes before the age check, so a form that is only previewed cannot lead anybody away.
    if (!this.dialog || !entity) return;
    const entered = new FormData(form);
    const read = (name: string) => entered.get(name) as string;
    const date_of_birth = read('date_of_birth');
    if (!isOfAge(date_of_birth)) {
      // The dialog is not closed here: as long as the page stays, so does what was typed.
      leavePage(onStoreSite(settings.responsibleDrinkingPage));
      return;
    }
    // `as const` keeps `email_notifications` at the literal `true` that `OptinValues` demands; it
    // would widen to boolean otherwise.
    const formVals = { email: read('email'), email_notifications: true, phone: read('phone'), date_of_birth } as const;
    this.dialog.close({ entity, formVals });
  }
}

/** The link then leads nowhere, and the popup works on. */
const ignore = () => undefined;
