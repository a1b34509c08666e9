/*
 * Fetches what a store shows around its products, such as legal texts, pages, containers, popups,
 * deals, events and forms, and sends back attendance and filled-in forms. The store comes from an
 * argument in some calls and from the road's configuration in others, where it is read as the path
 * is built. Pages can be asked for by id or by slug, and the call by id passes on to the one by
 * slug when it meets the marker value.
 */
import { entityPath, restPath } from '../../../shared/rest-path';
import type {
  ContainerFeed,
  ContainerRecord,
  ContentPage,
  Deals,
  EventRecord,
  PopupRecord,
  StoreTerms,
} from '../answers/content-answers';
import type { FormTemplate, SubmittedForm } from '../answers/form-answers';
import type { SentOrder } from '../answers/order-answers';
import type { RequestRoad } from '../request-road';
import type { Done, Entity, Fields, MaybeId } from './call-types';

/**
 * `pageId` may hold the slug marker instead of an id, and `pageSlug` has to be filled then. With a
 * real id the slug is not looked at.
 */
export interface PageQuery {
  readonly merchantId: MaybeId;
  readonly pageId?: MaybeId;
  readonly isBlogPost?: boolean;
  readonly pageSlug?: string | null;
}

/** Says that a page is asked for by its slug, where an id is expected. */
const BY_SLUG = 'use_slug';

/**
 * The result is used as a whole path segment and also as the start of one, as in
 * `blog_posts_by_slug.json`. A flag that is left out means an ordinary page.
 */
const pageKind = (isBlogPost = false) => (isBlogPost ? 'blog_posts' : 'pages');

/** Pages, containers, popups, promotions, events and forms of a store, and statistics. */
export const contentCalls = (road: RequestRoad) => {
  // Fixes the document now and takes the merchant later, so one line makes each getter:
  // `termsOf('privacy_policy')(7)` asks for `terms/merchant/7/privacy_policy`.
  const termsOf = (document: string) => (merchantId: MaybeId) =>
    road.getJSON<StoreTerms>(() => restPath`terms/merchant/${merchantId}/${document}`);
  const getTermsOfServicePage = termsOf('terms_and_conditions');
  const getPrivacyPolicyPage = termsOf('privacy_policy');
  const getReturnAndRefundPolicyPage = termsOf('return_and_refund_policy');

  // The slug goes in the body, so the path depends only on the merchant and the kind of page.
  const getPageOrBlogPostBySlug = ({ merchantId, pageSlug, isBlogPost }: PageQuery) =>
    road.postJSON<ContentPage>(() => restPath`merchants/${merchantId}/${pageKind(isBlogPost)}_by_slug.json`, {
      page_slug: pageSlug,
    });

  return {
    getTermsOfServicePage,
    getPrivacyPolicyPage,
    getReturnAndRefundPolicyPage,
    terms: {
      termsAndConditions: getTermsOfServicePage,
      privacyPolicy: getPrivacyPolicyPage,
      returnAndRefund: getReturnAndRefundPolicyPage,
    },

    getPageOrBlogPostBySlug,
    // The marker is compared exactly, and any other value is taken as an id: page 5 of merchant 7
    // is read from `merchants/7/pages/5.json`, a blog post from `merchants/7/blog_posts/5.json`.
    getPageOrBlogPost: (query: PageQuery) =>
      query.pageId === BY_SLUG
        ? getPageOrBlogPostBySlug(query)
        : road.getJSON<ContentPage>(
            () => restPath`merchants/${query.merchantId}/${pageKind(query.isBlogPost)}/${query.pageId}.json`,
          ),
    getMobileActiveHomePage: ({ merchantId }: { readonly merchantId: MaybeId }) =>
      road.postJSON<ContentPage>(() => restPath`merchants/${merchantId}/pages/active_page`, { platform: 'mobile' }),
    // The flag for the open category is written into the path here, while `getWebContainer` passes
    // the same flag as a field.
    getProductGroupCategory: ({ groupId }: { readonly groupId: MaybeId }) =>
      road.getJSON<ContainerRecord>(
        () =>
          restPath`${entityPath(road.config.actualEntity!)}/product_group_categories/${groupId}.json?with_open_category_id=true`,
      ),
    // The argument is required, if only as `{}`; missing parts then go out as an empty record and
    // an empty list. The path names the store of the page, whatever `merchantIds` holds.
    renderContainer: ({
      categoryParams = {},
      merchantIds = [],
    }: {
      readonly categoryParams?: object;
      readonly merchantIds?: readonly MaybeId[];
    }) =>
      road.postJSON<ContainerRecord>(
        () => restPath`merchants/${road.config.merchantId}/browse_categories/render.json`,
        {
          category_params: categoryParams,
          merchant_ids: merchantIds,
        },
      ),
    getWebContainer: (merchantId: MaybeId, container_id: MaybeId | undefined, search_params?: unknown) =>
      road.getJSON<ContainerRecord>(() => restPath`merchants/${merchantId}/web_categories.json`, {
        with_open_category_id: true,
        container_id,
        search_params,
      }),
    // The cursor is passed on exactly as it came, and nothing here depends on its form.
    getProductGroupContainerFeed: (merchantId: MaybeId, cursor: unknown, merchant_ids: readonly MaybeId[] = []) =>
      road.postJSON<ContainerFeed>(() => restPath`/merchants/${merchantId}/dynamic_browse_categories/render`, {
        cursor,
        merchant_ids,
      }),
    getPopups: () =>
      road.getJSON<readonly PopupRecord[]>(() => restPath`/${entityPath(road.config.actualEntity!)}/popups/views.json`),
    getCustomerDeals: (fields: Fields) =>
      road.getJSON<Deals>(
        () => restPath`/merchants/${road.config.merchantId}/promotions/relevant_promotions.json`,
        fields,
      ),

    // `skip` and `limit` come after the filters and win over fields of the same name, even when
    // they are undefined. Paging is therefore set by the arguments, not through the filters.
    getEvents: (entity: Entity, skip?: number, limit?: number, filters?: Fields) =>
      road.getJSON<{ readonly events: readonly EventRecord[] }>(() => restPath`${entityPath(entity!)}/events.json`, {
        ...filters,
        skip,
        limit,
      }),
    getEvent: (entity: Entity, eventId: MaybeId) =>
      road.getJSON<{ readonly event: EventRecord }>(() => restPath`${entityPath(entity!)}/events/${eventId}.json`),
    // The status is turned into text whatever its type, so `true` is sent as `"true"` and 1 as
    // `"1"`.
    attendToEvent: (entity: Entity, eventId: MaybeId, status: unknown) =>
      road.postJSON<Done>(() => restPath`${entityPath(entity!)}/events/${eventId}/customer_attendance.json`, {
        attendance_status: String(status),
        ...road.campaign,
      }),
    // An attendance is cancelled through the order that belongs to it, so this takes the id of the
    // order, not that of the event.
    cancelEventRsvp: (orderId: MaybeId) =>
      road.postJSON<SentOrder>(() => restPath`payments/customers/orders/sent/${orderId}/cancel`),

    forms: {
      getForm: (formId: MaybeId, entity: Entity) =>
        road.getJSON<FormTemplate>(() => restPath`${entityPath(entity!)}/forms/${formId}/template.json`),
      // The captcha field is left out entirely when there is no token. `name` is a record of
      // further fields, spread last, so it must not contain `data` unless it is meant to replace
      // it.
      submitForm: (formId: MaybeId, data: unknown, captchaToken?: string, name?: Fields) =>
        road.postJSON<SubmittedForm>(() => restPath`forms/${formId}/submission.json`, {
          data,
          ...(captchaToken && { qz_captcha_token: captchaToken }),
          ...name,
        }),
    },
  };
};
