/*
 * Draws a button that follows the customer's sign-in state and leads a click to the login page,
 * the profile page or the profile panel. Construction starts it all: it loads the configuration,
 * stores it and only then calls deploy, which adds the button. This deploy replaces the shared
 * one, so colours and origin are not settled there but in deployProfile, just before the panel is
 * added.
 */
import { error_log, isUnderOstrelHosting, isUnderOstrelServerless } from '../../sdk';
import { leavePage } from '../../shared/leave-page';
import { LOGIN_PAGE, PROFILE_PAGE, isStoreSite } from '../../shared/store-pages';
import { constructorFunction } from '../base/constructor-function';
import { elementsThere } from '../page/elements';
import { filled, pageSlots } from '../page/slots';
import { withStyleSheet } from '../page/style-sheets';
import { knownCustomer } from '../providers/page-customer';
import type { PageConfig } from '../providers/web-provider';
import { type Deployer, deployerOperations, fillDeployer, takeColours, tellOrigin } from './deployer';
import { PATTERNS } from './patterns';
import { addPanels } from './side-panels';

export interface CustomerProfileIcon extends Deployer {
  webId?: string | number;
  currentMerchantId?: string | number;
  loggedIn?: boolean;
  profileElement?: HTMLButtonElement;
  profileIconElement?: HTMLElement;
  profileTag?: HTMLElement;

  hasProfile(): boolean;
  deployProfile(): void;
  _deployProfile(): void;
}

const STYLES = 'styles/manifests/customer_profile_icon/customer_profile_icon';
const ID = 'qz-customer-profile-icon';

/** The style sheet has the drawings. */
function draw({ loggedIn, profileIconElement }: Partial<CustomerProfileIcon>): void {
  // Does nothing until addButton has made the icon; a state that comes earlier waits in loggedIn
  // and is drawn then.
  if (profileIconElement) profileIconElement.dataset['hook'] = `${ID}-${loggedIn ? 'loggedin' : 'loggedout'}`;
}

function addButton(icon: CustomerProfileIcon): void {
  const button = (icon.profileElement = document.createElement('button'));
  button.type = 'button';
  button.id = `${ID}-container`;
  button.className = 'qz-customer-profile ostrel-profile-icon';
  button.ariaLabel = 'Customer Profile';
  icon.profileIconElement = document.createElement('span');
  icon.profileIconElement.id = icon.profileIconElement.className = ID;
  icon.profileTag = document.createElement('span');
  icon.profileTag.className = 'qz-customer-profile-tag';
  button.append(icon.profileIconElement, icon.profileTag);
  // The order of the cases matters. Under serverless, a stranger goes to the login page before
  // anything else is considered, and only there does the click wait for the customer. If no page
  // is to be opened, a panel that some deployer has already added is toggled; without one, this
  // button adds its own.
  button.addEventListener('click', async () => {
    if (isUnderOstrelServerless() && !(await knownCustomer()).isLoggedIn) leavePage(LOGIN_PAGE);
    else if (icon.config.portfolioMode && (isUnderOstrelHosting() || isStoreSite())) leavePage(PROFILE_PAGE);
    else if (pageSlots().customerProfileContainer) pageSlots().customerProfileContainer!.toggle(true);
    else icon.deployProfile();
  });
  draw(icon);
  icon.element.replaceChildren(button);
}

/** A button that shows whether somebody is signed in, and opens his account. It puts itself on the page. */
export const CustomerProfileIcon = constructorFunction<CustomerProfileIcon, [element: Element, config: PageConfig]>(
  function (element, config) {
    fillDeployer(this, PATTERNS.CustomerProfileIcon, element, config);
    this.webId = config.webId ?? config.web_id;
    // Replaces the merchant that fillDeployer took from the page's record. The deploy below leaves
    // it alone, unlike the shared one, which takes the configuration's.
    this.merchantId = this.currentMerchantId = config.currentMerchantId;
    this.provider.getConfig().then(
      (loaded) => {
        this.config = loaded;
        // A merchant already named on the page stays; otherwise the page's own setting comes
        // before the configuration's.
        (window.ostrelWidgetLoaderConfig ??= {}).currentMerchantId ??= this.merchantId ?? loaded.merchantId;
        return this.deploy();
      },
      (failure: unknown) => error_log('The button of the profile could not be put on this page:', failure),
    );
  },
  {
    ...deployerOperations,

    async deploy() {
      if (this.profileElement) return true;
      const follow = (isLoggedIn: boolean) => {
        this.loggedIn = isLoggedIn;
        draw(this);
      };
      // Listens before the first wait, so that a change during loading is heard. An event without
      // detail counts as signed out.
      window.addEventListener('Customer_customerChanged', (event) =>
        follow((event as CustomEvent<{ isLoggedIn?: boolean } | undefined>).detail?.isLoggedIn === true),
      );
      follow((await elementsThere()).customerManager.getCustomer().isLoggedIn);
      await new Promise<void>((ready) => withStyleSheet(STYLES, ready));
      addButton(this as CustomerProfileIcon);
      return true;
    },

    // Asks through filled, because reading the slot itself would run the getter from addPanels and
    // build the widget.
    hasProfile() {
      return Boolean(filled('customerProfile'));
    },

    deployProfile() {
      tellOrigin(this as CustomerProfileIcon);
      takeColours(this as CustomerProfileIcon);
      this._deployProfile!();
    },

    _deployProfile() {
      addPanels(this as CustomerProfileIcon, ['customerProfile']);
      pageSlots().customerProfileContainer!.open(true);
    },

    getOrigin() {
      return `app://customerProfileIcon.${this.webId}`;
    },
  },
);
