import { entityPath, restPath } from '../../../shared/rest-path';
import type { RequestRoad } from '../request-road';
import type { Done, Entity, Fields, Id } from './call-types';

export interface StoreTerms {
  readonly url?: string | null;
  readonly custom_section?: string | null;
}

export interface ContentPage {
  readonly page_slug?: string;
  readonly page_title?: string;
  readonly html_container?: { readonly html_content?: string };
}

export interface PageQuery {
  readonly merchantId: Id;
  readonly pageId?: Id;
  readonly isBlogPost?: boolean;
  readonly pageSlug?: string | null;
}

export interface ProductGroupCategory {
  readonly params?: {
    readonly product_group?: { readonly id: Id; readonly group_name?: string; readonly group_name_slug?: string };
  };
}

/** Says that a page is asked for by its slug, where an id is expected. */
const BY_SLUG = 'use_slug';

const pageKind = (isBlogPost = false) => (isBlogPost ? 'blog_posts' : 'pages');

/** Pages, containers, popups, promotions, events and forms of a store, and statistics. */
export const contentCalls = (road: RequestRoad) => {
  const termsOf = (document: string) => (merchantId: Id) =>
    road.getJSON<StoreTerms>(() => restPath`terms/merchant/${merchantId}/${document}`);
  const getTermsOfServicePage = termsOf('terms_and_conditions');
  const getPrivacyPolicyPage = termsOf('privacy_policy');
  const getReturnAndRefundPolicyPage = termsOf('return_and_refund_policy');

  const getPageOrBlogPostBySlug = <T = ContentPage>({ merchantId, pageSlug, isBlogPost }: PageQuery) =>
    road.postJSON<T>(() => restPath`merchants/${merchantId}/${pageKind(isBlogPost)}_by_slug.json`, {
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
    getPageOrBlogPost: <T = ContentPage>(query: PageQuery) =>
      query.pageId === BY_SLUG
        ? getPageOrBlogPostBySlug<T>(query)
        : road.getJSON<T>(
            () => restPath`merchants/${query.merchantId}/${pageKind(query.isBlogPost)}/${query.pageId}.json`,
          ),
    getMobileActiveHomePage: <T = ContentPage>({ merchantId }: { readonly merchantId: Id }) =>
      road.postJSON<T>(() => restPath`merchants/${merchantId}/pages/active_page`, { platform: 'mobile' }),
    getProductGroupCategory: <T = ProductGroupCategory>({ groupId }: { readonly groupId: Id }) =>
      road.getJSON<T>(
        () =>
          restPath`${entityPath(road.config.actualEntity!)}/product_group_categories/${groupId}.json?with_open_category_id=true`,
      ),
    renderContainer: <T = unknown>({
      categoryParams = {},
      merchantIds = [],
    }: {
      readonly categoryParams?: Fields;
      readonly merchantIds?: readonly Id[];
    }) =>
      road.postJSON<T>(() => restPath`merchants/${road.config.merchantId}/browse_categories/render.json`, {
        category_params: categoryParams,
        merchant_ids: merchantIds,
      }),
    getProductGroupContainerFeed: <T = { container: unknown; cursor: unknown }>(
      merchantId: Id,
      cursor: unknown,
      merchant_ids: readonly Id[] = [],
    ) =>
      road.postJSON<T>(() => restPath`/merchants/${merchantId}/dynamic_browse_categories/render`, {
        cursor,
        merchant_ids,
      }),
    getPopups: <T = unknown[]>() =>
      road.getJSON<T>(() => restPath`/${entityPath(road.config.actualEntity!)}/popups/views.json`),
    getCustomerDeals: <T = { promotion_count: number; promotions: unknown[] }>(fields: Fields) =>
      road.getJSON<T>(() => restPath`/merchants/${road.config.merchantId}/promotions/relevant_promotions.json`, fields),

    getEvents: <T = { events: unknown[] }>(entity: Entity, skip?: number, limit?: number, filters?: Fields) =>
      road.getJSON<T>(() => restPath`${entityPath(entity!)}/events.json`, { ...filters, skip, limit }),
    getEvent: <T = { event: unknown }>(entity: Entity, eventId: Id) =>
      road.getJSON<T>(() => restPath`${entityPath(entity!)}/events/${eventId}.json`),
    attendToEvent: (entity: Entity, eventId: Id, status: unknown) =>
      road.postJSON<Done>(() => restPath`${entityPath(entity!)}/events/${eventId}/customer_attendance.json`, {
        attendance_status: String(status),
        ...road.campaign,
      }),
    cancelEventRsvp: <T = unknown>(orderId: Id) =>
      road.postJSON<T>(() => restPath`payments/customers/orders/sent/${orderId}/cancel`),

    forms: {
      getForm: <T = unknown>(formId: Id, entity: Entity) =>
        road.getJSON<T>(() => restPath`${entityPath(entity!)}/forms/${formId}/template.json`),
      submitForm: (formId: Id, data: unknown, captchaToken?: string) =>
        road.postJSON<{ readonly id: string | number }>(() => restPath`forms/${formId}/submission.json`, {
          data,
          ...(captchaToken && { qz_captcha_token: captchaToken }),
        }),
    },
  };
};
