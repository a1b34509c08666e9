/*
 * Shows the list of users and decides, by the kind of user who looks, where its rows come from.
 * Either definition goes to the same list page, whose questions end in fetchUsers or
 * fetchRepresentatives, and both turn the answer into rows and a total. The choice is made once,
 * when the component is created, while the customer is read anew for each question about the
 * people of a business. Only that variant passes a sort order on and offers to add a user, which
 * leads to the page of the new one.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { faPlus } from '@fortawesome/free-solid-svg-icons/faPlus';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import type { CustomerModel } from '../../core/models/customer';
import type { BusinessUser, ListedUser } from '../../core/rest/answers';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { ToastService } from '../../core/toasts/toast.service';
import { PopupManagerService } from '../../kit/dialogs/popup-manager.service';
import { errorText } from '../../shared/error-text';
import { leavePage } from '../../shared/leave-page';
import { profilePage } from '../../shared/store-pages';
import type { ListPage, ListQuestion, ResourceListDefinition } from '../lists/list-definition';
import { ResourceListPageComponent } from '../lists/page/resource-list-page.component';
import { SearchParamsService } from '../lists/search/search-params.service';
import { ProfileUserLineComponent } from './profile-user-line.component';

const CENTRED = { 'text-align': 'center' };

/**
 * The keys are search criteria and reach the server as they stand, in ransack_criteria. In Ransack
 * the ending _cont means that the field contains the text, so the keys must keep it. The values
 * are the labels.
 */
const SEARCH = {
  user_email_cont: 'Email',
  user_name_cont: 'Name',
  user_phone_cont: 'Phone',
  user_role_name_cont: 'Role',
};
/**
 * The call for representatives searches the same things under other field names and has no search
 * by role.
 */
const SEARCH_OF_REPRESENTATIVES = { email_cont: 'Email', name_cont: 'Name', phone_number_cont: 'Phone' };

/** The people who buy for the business. Sales representatives see those of their distributor in its place. */
@Component({
  selector: 'qz-profile-page-users',
  imports: [ProfileUserLineComponent, ResourceListPageComponent],
  template: `
    <!-- Another business has other people. -->
    @for (business of [customer().merchant?.id]; track business) {
      <qz-resource-list-page [list]="list">
        <ng-template let-user><qz-profile-user-line [user]="user" /></ng-template>
      </qz-resource-list-page>
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProfilePageUsersComponent {
  readonly customer = input.required<CustomerModel>();

  private readonly config = inject(ConfigManagerService);
  private readonly vornNet = inject(VornNetService);
  private readonly popups = inject(PopupManagerService);
  private readonly toasts = inject(ToastService);

  /**
   * This is worked out while the component is constructed, so config has to be injected above it
   * and must know the kind of user by then. A later change of that kind does not swap the
   * definition.
   */
  protected readonly list: ResourceListDefinition<ListedUser> = this.config.currentEntityUserType.isDistributorUser
    ? {
        resourceType: 'user',
        headers: [
          { name: 'Name' },
          { name: 'Email' },
          { name: 'Phone' },
          { name: 'Role' },
          { name: 'Account Status', style: CENTRED },
        ],
        searchByOptions: SEARCH_OF_REPRESENTATIVES,
        searchParamsService: new SearchParamsService([], 'email_cont', SEARCH_OF_REPRESENTATIVES),
        skipMetadata: true,
        fetch: (question) => this.fetchRepresentatives(question),
      }
    : {
        resourceType: 'user',
        headers: [
          { name: 'Name', key: 'metadata.user_name' },
          { name: 'Email', key: 'metadata.user_email' },
          { name: 'Phone', key: 'metadata.user_phone' },
          { name: 'Role', key: 'metadata.user_role' },
          { name: 'Account Status', style: CENTRED },
        ],
        searchByOptions: SEARCH,
        searchParamsService: new SearchParamsService([], 'user_email_cont', SEARCH),
        actions: [{ name: 'Add User', icon: faPlus, disabled: () => false, action: () => this.addUser() }],
        // The arrow puts off reading the customer until a question comes. A required input throws
        // when it is read before it has been set, as it would be here in the initialiser.
        fetch: (question) => this.fetchUsers(question),
      };

  private async fetchUsers({ criteria, sort, skip, limit }: ListQuestion): Promise<ListPage<ListedUser>> {
    // The two fixed criteria stand after the spread, so they win over the same keys in a search:
    // blocked and deleted users stay out whatever is asked for.
    const { users, user_count } = await this.vornNet.getMyWholesaleUsers({
      entityId: this.customer().merchant?.id,
      skip,
      limit,
      target_entity: this.config.actualEntityStr,
      order: sort,
      ransack_criteria: { ...criteria, blocked_eq: false, deleted_eq: false },
    });
    // The total comes from the answer and not from the length of the rows, because skip and limit
    // ask for a single page of them.
    return { rows: users, total: user_count };
  }

  private async fetchRepresentatives({ criteria, skip, limit }: ListQuestion): Promise<ListPage<ListedUser>> {
    // Limit goes before skip in this call, the other way round than in the question. The sort
    // order is not passed on, and the headers of this variant have no keys.
    const { users, user_count } = await this.vornNet.getEntityUsers(this.config.actualEntity, limit, skip, criteria);
    return { rows: users, total: user_count };
  }

  private async addUser(): Promise<void> {
    // The popup's code is imported only when somebody wants to add a user, so the list does not
    // have to wait for it.
    const load = () => import('./user-popup.component').then((module) => module.UserPopupComponent);
    try {
      // This waits until the popup has closed. It gives back the new user, whose id is needed for
      // the address of his page; a rejection skips the move and goes to the catch below.
      const { id } = await this.popups.openPopup<BusinessUser | ListedUser>(load, undefined, 'add-new-user-popup');
      leavePage(profilePage({ section: 'user', item_id: id }));
    } catch (failure) {
      // Closed without a user, it gives no reason.
      if (failure) this.toasts.error(errorText(failure));
    }
  }
}
