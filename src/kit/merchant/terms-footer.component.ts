/*
 * Draws links to three policies beside the platform's own link and contact details, on wide
 * windows alone. The links start out at the platform's pages. Once a store id is given and the
 * footer is shown, the store's addresses are requested together and replace the whole list if at
 * least one came. Links and addresses are matched by position, so both have to follow the order of
 * the policies.
 */
import { ChangeDetectionStrategy, Component, computed, effect, inject, input, signal, untracked } from '@angular/core';
import { faCircleQuestion as faOutlined } from '@fortawesome/free-regular-svg-icons/faCircleQuestion';
import { faCircleQuestion } from '@fortawesome/free-solid-svg-icons/faCircleQuestion';
import { IconComponent } from '../../core/display/icon.component';
import type { Identifier } from '../../core/models/product';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { windowWidth } from '../../core/utilities/window-width';
import { assetAddress } from '../../shared/assets';
import { safeAddress } from '../../shared/leave-page';
import { settings } from '../../shared/settings';

/**
 * The name is the method called on the terms service, and the file is the platform's page among
 * the assets.
 */
const POLICIES = [
  { label: 'Terms and conditions', name: 'termsAndConditions', file: 'terms-and-conditions' },
  { label: 'Privacy policy', name: 'privacyPolicy', file: 'privacy-policy' },
  { label: 'Return and refund policy', name: 'returnAndRefund', file: 'return-and-refund' },
] as const;

/** Narrower windows have no room for it, and ask for nothing. */
const WIDEST_WITHOUT = 1024;

/** The policies of a store, or else those of the platform, and how to reach the platform. */
@Component({
  selector: 'qz-terms-footer',
  imports: [IconComponent],
  template: `
    @if (isShown()) {
      <p>
        @for (policy of policies; track policy.name) {
          <a target="_blank" rel="noopener" [attr.href]="addresses()[$index]">{{ policy.label }}</a>{{
            $last && !platform.site ? '' : ' |'
          }}
        }
        @if (platform.site) {
          <a target="_blank" rel="noopener" [href]="platform.site">Powered By Ostrel Inc.</a>
        }
      </p>
      @if (platform.mail && platform.phone) {
        <p>
          <button
            type="button"
            aria-label="Contact"
            [attr.aria-expanded]="infoClicked()"
            (click)="infoClicked.set(!infoClicked())"
          >
            <qz-icon [icon]="infoClicked() ? icons.open : icons.closed" />
          </button>
          @if (infoClicked()) {
            <a [href]="'mailto:' + platform.mail">Email us</a> Or
            <a [href]="'tel:' + platform.phone">({{ platform.phone }})</a>
          }
        </p>
      }
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      justify-content: space-between;
      color: var(--qz-ink-soft);
      font-size: var(--qz-text-1);
      /* What stands above it is drawn first. */
      animation: appear 1ms 3s backwards;
    }
    @keyframes appear {
      from {
        visibility: hidden;
      }
    }
    p {
      margin: 0;
    }
    a {
      color: inherit;
    }
    button {
      width: var(--qz-target);
      height: var(--qz-target);
      border: 0;
      background: none;
      color: inherit;
      font-size: var(--qz-text-3);
      cursor: pointer;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TermsFooterComponent {
  readonly merchantId = input<Identifier | null>();

  protected readonly platform = {
    site: settings.platformSite,
    mail: settings.supportMail,
    phone: settings.supportPhone,
  };
  protected readonly policies = POLICIES;
  protected readonly icons = { open: faCircleQuestion, closed: faOutlined };
  protected readonly infoClicked = signal(false);
  /**
   * Changes only when the width crosses 1024, so resizing from 1100 to 1300 does not run the
   * effect below again.
   */
  protected readonly isShown = computed(() => windowWidth() > WIDEST_WITHOUT);
  protected readonly addresses = signal<readonly (string | undefined)[]>(
    POLICIES.map(({ file }) => assetAddress(`html-policies/${file}.html`)),
  );

  constructor() {
    // Taken here because inject needs the injection context of the constructor, which is gone when
    // load runs.
    const { terms } = inject(VornNetService);
    effect(() => {
      const id = this.merchantId();
      // Reading isShown here lets a window that grows wide enough start the load. The check
      // against null lets an id of 0 through, and untracked keeps signals read inside load from
      // running the effect again.
      if (id != null && this.isShown()) untracked(() => void this.load(id, terms));
    });
  }

  /** A store without one of the pages has no link to it: the platform's policy is not the store's. */
  private async load(id: Identifier, terms: VornNetService['terms']): Promise<void> {
    // Each request turns its own refusal into undefined, since a single rejection would make
    // Promise.all reject and lose the other answers. The results keep the order of the policies,
    // whichever comes first.
    const pages = await Promise.all(
      POLICIES.map(({ name }) =>
        terms[name](id).then(
          ({ url }) => safeAddress(url),
          () => undefined,
        ),
      ),
    );
    // With an address for the terms alone, the second and third links lose their href. With no
    // address at all the list stays as it was.
    if (pages.some(Boolean)) this.addresses.set(pages);
  }
}
