/*
 * Lets somebody fill in the name, contacts and role of a user, and hands the filled form to the
 * host to be saved. What is typed goes into one UserForm laid over the user input, and the checks,
 * the chosen role and the right to submit are all derived from it. The roles on offer are loaded
 * once the id of the customer's business is known, and again when it changes. The user himself is
 * not saved here: the form goes out through submitUser, and the host answers through its inputs.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  inject,
  input,
  output,
  signal,
  untracked,
} from '@angular/core';
import { ProblemOfDirective } from '../../kit/forms/problem-of.directive';
import { CustomerManager } from '../../core/customer/customer-manager';
import type { Role } from '../../core/rest/answers';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { SpinnerComponent } from '../../kit/display/spinner.component';
import {
  type PhoneEntry,
  PhoneNumberGeneralInputComponent,
} from '../../kit/phone/phone-number-general-input.component';
import { latestLoad } from '../../kit/state/latest-load';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import type { MerchantAppUser } from './business-user';
import { UserForm } from './user-form';

/** Those that a business gives to its people by itself. */
const ROLES_TO_DISPLAY: readonly string[] = ['Admin', 'Buyer', 'Payer', 'Manager'];

/**
 * A user of the business: name, contacts and rights. What is typed stays until the host has saved it; what the host puts
 * inside the element stands above the button.
 */
@Component({
  selector: 'qz-new-user-form',
  imports: [LoadFailureComponent, PhoneNumberGeneralInputComponent, ProblemOfDirective, SpinnerComponent],
  templateUrl: './new-user-form.component.html',
  styleUrls: ['../../kit/forms/text-field.css', '../../kit/forms/switch.css', './new-user-form.component.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NewUserFormComponent {
  readonly isLoading = input(true);
  readonly updatingUser = input(false);
  /** Nobody yet while one is being added. */
  readonly user = input<MerchantAppUser>();
  readonly submitUser = output<UserForm>();

  private readonly customers = inject(CustomerManager);
  private readonly vornNet = inject(VornNetService);

  protected readonly form = new UserForm(this.user);
  /**
   * An untouched form cannot be submitted, nor can one whose last submission is still being saved.
   */
  protected readonly canSubmit = computed(() => this.form.isChanged() && this.form.isValid() && !this.updatingUser());
  /** Nobody likes to be told that he is not done while he types. */
  protected readonly left = signal({ name: false, email: false, role: false });

  private readonly businessId = computed(() => this.customers.getCustomer().merchant?.id);
  protected readonly roles = latestLoad<readonly Role[]>();
  /**
   * Ids are compared as strings, so a role 3 matches a chosen "3". Roles outside ROLES_TO_DISPLAY
   * are dropped, and until the roles have come the list is empty.
   */
  protected readonly offered = computed(() => {
    const roleId = String(this.form.values().user_permissions_role_id);
    const roles = this.roles.value()?.filter(({ name }) => ROLES_TO_DISPLAY.includes(name)) ?? [];
    return roles.map((role) => ({ ...role, isChosen: String(role.id) === roleId }));
  });
  /**
   * This is also false when the user has a role that is not on offer, although form.hasRole() is
   * true then.
   */
  protected readonly hasChoice = computed(() => this.offered().some(({ isChosen }) => isChosen));

  constructor() {
    effect(() => {
      const businessId = this.businessId();
      // Only the business id may start this effect again. Without untracked, signals read while
      // the load starts would count as its dependencies, too.
      if (businessId !== undefined) untracked(() => void this.roles.run(() => this.vornNet.getRoles(businessId)));
    });
  }

  protected leave(field: 'name' | 'email' | 'role'): void {
    this.left.update((left) => ({ ...left, [field]: true }));
  }

  protected typePhone({ text, details, valid }: PhoneEntry): void {
    // The raw text stands in while there are no details. An empty phone passes as fine even when
    // the input calls it invalid, so nobody has to give one.
    this.form.changePhone(details ?? text, valid || !text);
  }

  protected chooseRole(index: number): void {
    // The index counts within offered, not within all loaded roles. An index that finds nothing
    // sets the role to undefined, and the form is then not valid.
    this.form.change({ user_permissions_role_id: this.offered()[index]?.id });
  }

  protected submit(): void {
    if (this.canSubmit()) this.submitUser.emit(this.form);
  }
}
