/*
 * Turns the group of a badge into a single action, chosen by the configuration, and has the
 * actions service perform it.
 */
import { Injectable, inject } from '@angular/core';
import { ElementActionsService } from '../../kit/actions/element-actions.service';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import type { BadgeRecord } from '../reviews/badge-texts.pipe';
import { productGroupPage } from '../../shared/store-pages';

/** Badges stand for groups of products: an award, a theme of the store. This opens such a group. */
@Injectable({ providedIn: 'root' })
export class BadgeGroupsService {
  private readonly config = inject(ConfigManagerService);
  private readonly elementActions = inject(ElementActionsService);

  open({ group_id, group_name, group_name_slug }: BadgeRecord): Promise<void> {
    // The app finds the group by its id and takes the name as title, while the address of the web
    // page is built from the slug, so each branch needs other fields of the record.
    const action = this.config.isMobileApp
      ? { type: 'openProducts', params: { query_params: { filtered_group_id: group_id }, title: group_name } }
      : { type: 'openURL', params: { url: productGroupPage(group_name_slug) } };
    return this.elementActions.performActions([action]);
  }
}
