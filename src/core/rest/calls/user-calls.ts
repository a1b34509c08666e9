/*
 * Reads and changes the users of a business, and fetches messages, roles and the identity barcode.
 * Some calls address any entity through entityPath, others are tied to a merchant path and take a
 * plain id. All of them only shape a path and fields and return the road's answer.
 */
import { entityPath, restPath } from '../../../shared/rest-path';
import type {
  BusinessUser,
  EntityInfo,
  IdentityBarcode,
  MerchantMessages,
  Role,
  SingleUser,
  UserList,
} from '../answers/account-answers';
import type { RequestRoad } from '../request-road';
import type { Done, Entity, Fields, MaybeId } from './call-types';

export interface WholesaleUsersQuery {
  readonly entityId: MaybeId;
  readonly limit?: number;
  readonly skip?: number;
  readonly target_entity?: unknown;
  readonly order?: unknown;
  readonly ransack_criteria?: Fields;
}

/** The users that a business manages, and what stores tell their customers. */
export const userCalls = (road: RequestRoad) => ({
  // The spread comes first, so skip and limit always win: with skip 20 and more = { skip: 0 }, 20
  // is sent.
  getMerchantMessages: (merchantId: MaybeId, skip = 0, limit = 10, more: Fields = {}) =>
    road.getJSON<MerchantMessages>(() => restPath`users/customer/merchant/${merchantId}/messages.json`, {
      ...more,
      skip,
      limit,
    }),
  getEntityInfo: (entity: Entity) => road.getJSON<EntityInfo>(() => restPath`${entityPath(entity!)}/info`),
  // Limit stands before skip here, the reverse of getMerchantMessages; both are numbers, so a
  // mix-up compiles.
  getEntityUsers: (entity: Entity, limit?: number, skip?: number, ransack_criteria: Fields = {}) =>
    road.getJSON<UserList>(() => restPath`${entityPath(entity!)}/users.json`, { skip, limit, ransack_criteria }),
  getEntityUser: (entity: Entity, userId: MaybeId) =>
    road.getJSON<SingleUser>(() => restPath`${entityPath(entity!)}/users/${userId}.json`),
  // The target goes out as target_resource, while the list below sends its own as target_entity.
  getMyWholesaleUser: ({
    entityId,
    userId,
    targetEntity,
  }: {
    entityId: MaybeId;
    userId: MaybeId;
    targetEntity?: unknown;
  }) =>
    road.getJSON<BusinessUser>(() => restPath`merchants/${entityId}/entities/merchant_app_users/${userId}.json`, {
      target_resource: targetEntity,
    }),
  // Only the five named keys are sent; anything else on the query object is dropped. The default
  // for ransack_criteria covers undefined, not null.
  getMyWholesaleUsers: ({ entityId, ransack_criteria = {}, ...query }: WholesaleUsersQuery) =>
    road.getJSON<UserList>(() => restPath`merchants/${entityId}/my_wholesale_users.json`, {
      skip: query.skip,
      limit: query.limit,
      ransack_criteria,
      target_entity: query.target_entity,
      order: query.order,
    }),
  getRoles: (merchantId: MaybeId) =>
    road.getJSON<readonly Role[]>(() => restPath`merchants/${merchantId}/users/roles.json`),
  addUser: (merchantId: MaybeId, entity_params: Fields) =>
    road.postJSON<BusinessUser>(() => restPath`merchants/${merchantId}/users.json`, { entity_params }),
  // The params are the whole body, whereas addUser wraps its fields in entity_params.
  updateUserMetadata: ({ merchantId, userId, params }: { merchantId: MaybeId; userId: MaybeId; params: Fields }) =>
    road.patchJSON<Done>(
      () => restPath`merchants/${merchantId}/entities/merchant_app_users/${userId}/metadata`,
      params,
    ),
  appData: {
    getIdentityBarcode: () =>
      road.getJSON<IdentityBarcode>(() => restPath`app_data/${road.config.appBundleId}/customer_identity_barcode.json`),
  },
});
