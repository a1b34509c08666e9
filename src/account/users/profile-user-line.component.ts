/*
 * Turns one listed user into what his table row shows: address, picture, texts and account status.
 * All of them are computed from the user input, so they follow when the row is given another user.
 * Nothing is loaded or changed here.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { IconComponent } from '../../core/display/icon.component';
import type { ListedUser } from '../../core/rest/answers';
import { TooltipDirective } from '../../kit/display/tooltip.directive';
import { ProfilePageService } from '../../kit/navigation/profile-page.service';
import { assetAddress } from '../../shared/assets';
import { shownFields } from './listed-user';
import { UserAccountStatusService } from './user-account-status.service';

/** The cells of one user in a table. They lead to his page, unless a sales representative looks at them. */
@Component({
  selector: 'qz-profile-user-line',
  imports: [IconComponent, TooltipDirective],
  templateUrl: './profile-user-line.component.html',
  styleUrls: ['../lists/list-row.css', './profile-user-line.component.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProfileUserLineComponent {
  readonly user = input.required<ListedUser>();

  private readonly config = inject(ConfigManagerService);
  private readonly profile = inject(ProfilePageService);
  private readonly statuses = inject(UserAccountStatusService);

  /**
   * Undefined means that the row has no page to lead to.
   */
  protected readonly address = computed(() =>
    this.config.currentEntityUserType.isDistributorUser ? undefined : this.profile.getItemHref('user', this.user().id),
  );
  /**
   * An empty image counts as none, which ?? would have let through.
   */
  protected readonly image = computed(() => this.user().image || assetAddress('images/Profile-default.png'));
  /**
   * The fallback works field by field: a row without user_name but with name still shows the name,
   * so rows of both lists fit the same cells.
   */
  protected readonly fields = computed(() => shownFields(this.user()));
  /**
   * There may be no status at all, when none of the dates it is judged by is there.
   */
  protected readonly status = computed(() => this.statuses.getStatus(this.user()));
}
