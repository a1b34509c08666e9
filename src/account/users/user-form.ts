/*
 * Keeps what was typed apart from the user and lays it over him whenever the values are read. A
 * newer record therefore shows through in the fields nobody has touched, while the others keep
 * their text until markSaved lets go of them. All checks but the one for the phone are computed
 * from the merged values.
 */
import { computed, signal } from '@angular/core';
import type { Identifier } from '../../core/rest/answers';
import { isEmail } from '../../kit/forms/email';
import type { MerchantAppUser } from './business-user';

export interface UserValues {
  readonly name: string;
  readonly email: string;
  readonly phone: string;
  readonly user_permissions_role_id: Identifier | undefined;
  readonly email_enabled: boolean;
}

export type UserField = keyof UserValues;

/** What the form for a user holds: what was changed in it, over what the server knows. */
export class UserForm {
  private readonly changes = signal<Partial<UserValues>>({});
  /** The number that the server has is nobody's mistake here. */
  private readonly isPhoneFine = signal(true);

  /**
   * The user comes as a function, so the computed values follow the signal behind it when another
   * record arrives.
   */
  constructor(private readonly user: () => MerchantAppUser | undefined) {}

  readonly values = computed<UserValues>(() => {
    const user = this.user();
    return {
      name: user?.name ?? '',
      email: user?.email ?? '',
      phone: user?.phone ?? '',
      user_permissions_role_id: user?.user_permissions_role?.id,
      email_enabled: user?.isEmailEnabled ?? false,
      ...this.changes(),
    };
  });
  /**
   * Touched fields count, not different ones: typing the old name again is still a change.
   */
  readonly isChanged = computed(() => Object.keys(this.changes()).length > 0);
  readonly isNameFine = computed(() => this.values().name.trim() !== '');
  readonly isEmailFine = computed(() => isEmail(this.values().email));
  /**
   * The loose comparison catches null as well as undefined, and lets an id of 0 pass.
   */
  readonly hasRole = computed(() => this.values().user_permissions_role_id != null);
  readonly isValid = computed(() => this.isNameFine() && this.isEmailFine() && this.isPhoneFine() && this.hasRole());

  isFieldChanged(field: UserField): boolean {
    // A field changed to undefined counts as changed, too.
    return field in this.changes();
  }

  change(changes: Partial<UserValues>): void {
    this.changes.update((before) => ({ ...before, ...changes }));
  }

  /**
   * Whether the number is fine has to come from the caller, since it cannot be told from the text
   * kept here.
   */
  changePhone(phone: string, isFine: boolean): void {
    this.change({ phone });
    this.isPhoneFine.set(isFine);
  }

  /** These are with the server now. What was typed since is another change. */
  markSaved(saved: Partial<UserValues>): void {
    // A change stays when its field was not saved or has another value by now. If "A" was saved
    // and "B" typed meanwhile, "B" remains a change.
    const isOpen = ([field, value]: [string, unknown]) => !(field in saved) || saved[field as UserField] !== value;
    this.changes.update((changes) => Object.fromEntries(Object.entries(changes).filter(isOpen)));
  }
}
