/*
 * Offers two sets of requests, one for users of a store or supplier and one for sales
 * representatives. Methods that occur in both have the same names and matching argument positions,
 * so code can work with either set, while paths, HTTP methods and the key around the credentials
 * differ. Only the first set can sign up users, change roles or delete a user. Both send through
 * the road they are given, and where the current entity matters they read it from the road's
 * configuration.
 */
import { entityPath, restPath } from '../../../shared/rest-path';
import type { SupplyLinkData } from '../../configuration/global-config';
import type { CustomerMerchant, CustomerSource } from '../../models/customer-record';
import { Outcome } from '../../state/outcome';
import type { SignUpAvailability, WholesaleSignUp } from '../answers/account-answers';
import type { RequestRoad } from '../request-road';
import type { Done, Entity, Fields, MaybeId } from './call-types';
import { marketplaceOwnerParams } from './marketplace-owner';

export interface AssociatedMerchantsOptions {
  readonly onlyFields?: readonly string[];
  readonly supplyLinkRansackCriteria?: unknown;
  readonly ransackCriteria?: unknown;
  readonly limit?: number;
}

/**
 * Translates the option names into those of the server. All four keys are always there: { limit:
 * 20 } gives limit 20 and three keys that are undefined.
 */
const associationParameters = (options: AssociatedMerchantsOptions) => ({
  only_fields: options.onlyFields,
  supply_link_ransack_criteria: options.supplyLinkRansackCriteria,
  ransack_criteria: options.ransackCriteria,
  limit: options.limit,
});

/**
 * Used by both sets for a single user, so a change to it also affects sales representatives.
 * Updating and deleting share this address and differ only in the HTTP method.
 */
const userPath = (entity: Entity, userId: MaybeId) => () => restPath`${entityPath(entity!)}/users/${userId}.json`;

/** Users of a store or supplier who buy for it. */
export const merchantUserCalls = (road: RequestRoad) => ({
  // The credentials are nested under "user"; the sales representatives' version nests them under
  // "distributor_user". The same holds for newPassword.
  signIn: (email: string, password: string) =>
    road.postJSON<CustomerSource>('users/sign_in.json', { user: { email, password } }),
  signOut: () => road.postJSON<Done>('users/sign_out.json'),
  resetPassword: (email: string, sender_id: MaybeId) =>
    road.postJSON<Done>('users/reset_password.json', { email, sender_id }),
  sendConfirmation: (email: string, sender_id: MaybeId) =>
    road.postJSON<Done>('users/send_confirmation.json', { email, sender_id }),
  // Asks for the user without his stores; getAssociatedMerchants fetches those in a request of its
  // own.
  getCurrentUser: () => road.getJSON<CustomerSource>('users/current_user.json', { hide_associated_merchants: true }),
  switchToEntity: (userId: MaybeId, merchant_id: MaybeId) =>
    road.postJSON<Done>(() => restPath`users/${userId}/merchants.json`, { merchant_id }),
  // The marketplace owner's parameters are spread last, so they win over an option of the same
  // name. The sales representatives' version does not send them.
  getAssociatedMerchants: (userId: MaybeId, options: AssociatedMerchantsOptions = {}) =>
    road.getJSON<CustomerMerchant[]>(() => restPath`users/${userId}/merchants.json`, {
      ...associationParameters(options),
      ...marketplaceOwnerParams(road),
    }),
  signUp: (fields: Fields) => road.postJSON<WholesaleSignUp>('merchant_app_users/wholesale_sign_up.json', fields),
  wholesaleVerification: (fields: Fields) =>
    road.postJSON<string>('merchant_app_users/wholesale_link_creation.json', fields),
  // The name is spread beside "user", not into it. Leaving it out adds nothing, but a key "user"
  // in it would replace the token and both passwords.
  newPassword: (reset_password_token: string, password: string, password_confirmation: string, name?: Fields) =>
    road.postJSON<Done>('users/set_new_password.json', {
      user: { reset_password_token, password, password_confirmation },
      ...name,
    }),
  // The path puts the merchant first and the entity second. In the sales representatives' version
  // the order is reversed: the distributor leads and the merchant follows.
  getMerchantMetadata: (
    entity: Entity,
    merchantId: MaybeId,
    only_fields: readonly string[] = [],
    to_family_links = false,
  ) =>
    road.getJSON<SupplyLinkData>(() => restPath`merchants/${merchantId}/entities/${entityPath(entity!)}.json`, {
      to_family_links,
      only_fields,
    }),
  // The same id fills both places in the path, so the merchant's data about itself is changed, not
  // its data about another entity.
  updateMerchantMetadata: ({ merchantId, params }: { merchantId: MaybeId; params: Fields }) =>
    road.patchJSON<Done>(() => restPath`merchants/${merchantId}/entities/merchants/${merchantId}/metadata`, params),
  // The entity is read inside the path function, so it is the one that is current when the road
  // builds the path, while the email is fixed at the call.
  signUpAvailability: (email: string) =>
    road.getJSON<SignUpAvailability>(
      () => restPath`${entityPath(road.config.actualEntity!)}/merchant_app_user/sign_up_availability.json`,
      { email },
    ),
  updateDetails: (entity_params: Fields) =>
    road.putJSON<CustomerSource>('merchant_users/my_details.json', { entity_params }),
  updateSingleUserDetails: (entity: Entity, userId: MaybeId, entity_params: Fields) =>
    road.putJSON<CustomerSource>(userPath(entity, userId), { entity_params }),
  takeOwnershipOverMerchant: (fields: Fields) =>
    road.postJSON<string>('merchant_app_users/take_ownership_over_merchant.json', fields),
  deleteSingleUser: (entity: Entity, userId: MaybeId) => road.deleteJSON<Done>(userPath(entity, userId)),
  // The server takes a list, so the one role is wrapped: role 5 is sent as role_ids [5].
  updateSingleUserRole: (entity: Entity, userId: MaybeId, roleId: MaybeId) =>
    road.putJSON<Done>(() => restPath`${entityPath(entity!)}/users/${userId}/update_role.json`, {
      role_ids: [roleId],
    }),
});

/** Sales representatives, who buy on behalf of a distributor's customers. */
export const distributorUserCalls = (road: RequestRoad) => ({
  signIn: (email: string, password: string) =>
    road.postJSON<CustomerSource>('distributor_users/sign_in.json', { distributor_user: { email, password } }),
  // Uses DELETE, where the other set signs out with POST.
  signOut: () => road.deleteJSON<Done>('distributor_users/sign_out.json'),
  resetPassword: (email: string, sender_id: MaybeId) =>
    road.postJSON<Done>('distributor_users/reset_password.json', { email, sender_id }),
  getCurrentUser: () => road.getJSON<CustomerSource>('distributor_users.json'),
  // The user's id is not used, as the path has no place for it. It has to stay first so that the
  // options remain the second argument, as in the other set.
  getAssociatedMerchants: (_userId: MaybeId, options: AssociatedMerchantsOptions = {}) =>
    road.getJSON<CustomerMerchant[]>('distributor_users/associations/merchants.json', associationParameters(options)),
  /** The server keeps no store for a sales representative: which one he acts for is known to this browser only. */
  switchToEntity: (_userId?: MaybeId, _merchantId?: MaybeId) => new Outcome<Done>(Promise.resolve({})),
  // Takes the distributor's id straight from the entity instead of going through entityPath, so
  // the entity passed here must be a distributor.
  getMerchantMetadata: (
    entity: Entity,
    merchantId: MaybeId,
    only_fields: readonly string[] = [],
    to_family_links = false,
  ) =>
    road.getJSON<SupplyLinkData>(() => restPath`distributors/${entity?.id}/entities/merchants/${merchantId}.json`, {
      only_fields,
      to_family_links,
    }),
  signUpAvailability: (email: string) =>
    road.getJSON<SignUpAvailability>(
      () => restPath`${entityPath(road.config.actualEntity!)}/distributor_user/sign_up_availability.json`,
      { email },
    ),
  newPassword: (reset_password_token: string, password: string, password_confirmation: string, name?: Fields) =>
    road.postJSON<Done>('distributor_users/set_new_password.json', {
      distributor_user: { reset_password_token, password, password_confirmation },
      ...name,
    }),
  // Goes to the address under the entity, as for store users, and not to one under
  // "distributor_users" as updateDetails does.
  updateSingleUserDetails: (entity: Entity, userId: MaybeId, entity_params: Fields) =>
    road.putJSON<CustomerSource>(userPath(entity, userId), { entity_params }),
  updateDetails: (entity_params: Fields) =>
    road.putJSON<CustomerSource>('distributor_users/my_details.json', { entity_params }),
});
