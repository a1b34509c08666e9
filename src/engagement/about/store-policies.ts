import { Injectable, inject } from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { fillPlaceholders } from '../../kit/html/placeholders';
import { StringUtil } from '../../kit/utilities/string-util';
import { assetAddress } from '../../shared/assets';
import { safeAddress } from '../../shared/leave-page';

interface Policy {
  readonly type: string;
  readonly label: string;
  /** The call that tells where the store keeps it. Without one there is a document for all stores. */
  readonly terms?: 'termsAndConditions' | 'privacyPolicy' | 'returnAndRefund';
}

export const POLICIES: readonly Policy[] = [
  { type: 'content-claim', label: 'Content Claim' },
  { type: 'accessibility', label: 'Accessibility' },
  { type: 'terms-and-conditions', label: 'Terms and Conditions', terms: 'termsAndConditions' },
  { type: 'privacy-policy', label: 'Privacy Policy', terms: 'privacyPolicy' },
  { type: 'return-and-refund', label: 'Return and Refund Policy', terms: 'returnAndRefund' },
];

export interface ShownPolicy {
  /** Not yet cleaned. */
  readonly reflectedHtml: string;
  /** The page of the policy, where it is somebody else's. */
  readonly page?: { readonly url: string; readonly label: string };
}

const documentAddress = (path = '') => new URL(assetAddress(path), document.baseURI);

/** The policies of the current store, some of them documents to show, others pages elsewhere. */
@Injectable({ providedIn: 'root' })
export class StorePolicies {
  private readonly config = inject(ConfigManagerService);
  private readonly terms = inject(VornNetService).terms;

  read(type: string): Promise<ShownPolicy> {
    const policy = POLICIES.find((known) => known.type === type);
    if (!policy) return Promise.reject(new Error(`There is no policy "${type}"`));
    return policy.terms ? this.handlePolicyFetching(policy.terms) : this.handlePolicyBucketPull(type);
  }

  private async handlePolicyBucketPull(type: string): Promise<ShownPolicy> {
    const html = await this.fetchHtmlValue(documentAddress(`html-policies/${type}.html`));
    return { reflectedHtml: fillPlaceholders(html, this.config.currentMerchant ?? {}) };
  }

  private async handlePolicyFetching(name: NonNullable<Policy['terms']>): Promise<ShownPolicy> {
    const { url, custom_section } = await this.terms[name](this.config.currentMerchant!.id);
    const address = url ? safeAddress(url) : undefined;
    if (!address) throw new Error(`The store names no address of its ${name}`);
    const opening = custom_section ?? '';
    // The beginning of an address proves nothing: another host's name may begin with that of ours.
    if (new URL(address).origin === documentAddress().origin) {
      return { reflectedHtml: opening + (await this.fetchHtmlValue(address)) };
    }
    return { reflectedHtml: opening, page: { url: address, label: `Go to ${StringUtil.camelToTitle(name)}` } };
  }

  private async fetchHtmlValue(url: URL | string): Promise<string> {
    const answer = await fetch(url, { credentials: 'omit' });
    if (!answer.ok) throw new Error(`${String(url)} answered with status ${answer.status}`);
    return answer.text();
  }
}
