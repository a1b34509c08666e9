/*
 * Registers one call for each entry in a table of legal texts, and defines the page with contact
 * and policies. A call answers with the address of a text and perhaps an extra section of markup,
 * not with the text itself. The page passes the policy named in its query on to the live element.
 */
import type * as Answers from '../../src/core/rest/answers';
import { ASSETS } from '../assets';
import { heading } from '../pages/html';
import { liveElement } from '../pages/elements';
import { html } from '../pages/html';
import type { PageRoute } from '../pages/page';
import type { ApiCall, ApiRoutes } from '../rest/api';
import { refuse, ResultCode } from '../rest/envelope';
import { findStore } from '../stores/stores';

/**
 * Returns a function, since the table wants an address that may depend on the call; this one
 * ignores it. With 'privacy-policy' the address ends in /html-policies/privacy-policy.html.
 */
const document = (name: string) => (): string => `${ASSETS}/html-policies/${name}.html`;

/** Some policies are documents of the asset host; one is a page of the merchant's own site. */
const TERMS: Readonly<Record<string, { url: (call: ApiCall) => string; custom_section?: string }>> = {
  terms_and_conditions: {
    url: document('terms-and-conditions'),
    custom_section: '<p><b>In December</b> we take bottles back until the end of January.</p>',
  },
  privacy_policy: { url: document('privacy-policy') },
  return_and_refund_policy: {
    // Takes the last of the embedding sites at the time of the call, so the platform must have at
    // least one.
    url: ({ platform }) => `${platform.embeddingSites.at(-1)}/returns`,
    custom_section: '<p>Don’t like a bottle? Bring it back within thirty days, even open.</p>',
  },
};

export const policyCalls = (api: ApiRoutes): void => {
  // The key of the table becomes the last part of the path, so renaming a key changes the address
  // of the call.
  for (const [name, { url, custom_section }] of Object.entries(TERMS)) {
    api.get<Answers.StoreTerms>(`terms/merchant/:merchantId/${name}`, (call) => {
      if (!findStore(call.params['merchantId'] ?? '')) refuse('We don’t know this store.', ResultCode.notFound);
      // The extra section stays undefined for the privacy policy, which has none.
      return { url: url(call), custom_section };
    });
  }
};

export const policyPages: readonly PageRoute[] = [
  {
    paths: ['/about'],
    samples: ['/about', '/about?policy=accessibility', '/about?policy=return-and-refund'],
    page: ({ storeId, query }) => ({
      title: 'Contact and policies',
      main: html`${heading('Contact and policies')}
      ${liveElement(
        'mobile-about-page',
        { requestedPolicy: query.get('policy') },
        html`<p>${findStore(storeId)?.phone_number}</p>
          <ul>
            <li><a href="/terms">Terms</a></li>
            <li><a href="/privacy">Privacy</a></li>
          </ul>`,
      )}`,
    }),
  },
];
