/*
 * Offers sign-in with Facebook and Google and reports the result by message to the page that
 * embeds this one. The identifiers come from the query string, and a provider without one gets no
 * button. When there is no page to tell, nothing is built. Facebook's button is made here and
 * reports start, success and error, while Google's is drawn by its library and reports only
 * success.
 */
import { faFacebook } from '@fortawesome/free-brands-svg-icons/faFacebook';
import { loadScript } from '../../../shared/load-script';
import { Logger } from '../../../shared/logger';
import { settings } from '../../../shared/settings';
import type { SocialMessage } from '../social-messages';
import { embeddingPage } from './embedding-page';
import { loadGoogleIdentity } from './google-identity';

type Tell = (message: SocialMessage) => void;

interface FacebookAnswer {
  readonly status?: string;
  readonly authResponse?: { readonly accessToken: string } | null;
}

interface FacebookLibrary {
  init(options: object): void;
  login(answered: (answer: FacebookAnswer) => void, options: { readonly scope: string }): void;
}

/**
 * Facebook's script puts its library at FB and calls fbAsyncInit once it is ready.
 */
type FacebookWindow = Window & { FB?: FacebookLibrary; fbAsyncInit?: () => void };

const REFUSALS = new Map([
  ['not_authorized', 'Please try again and authorize the application'],
  ['unknown', 'Received unknown response from Facebook, please try again'],
]);

/**
 * A status outside the map, or none at all, is logged and answered with a general sentence, so the
 * visitor gets a text in either case.
 */
function refusalText(status = ''): string {
  const known = REFUSALS.get(status);
  if (!known) Logger.error('FB.login unsupported status', status);
  return known ?? 'Received unsoppurted response from Facebook, please try again';
}

function facebookButton(): HTMLButtonElement {
  const button = document.createElement('button');
  button.type = 'button';
  button.className = 'qz-facebook';
  // An icon of Font Awesome is a tuple; the two places skipped hold its ligatures and its
  // character code.
  const [width, height, , , path] = faFacebook.icon;
  button.innerHTML = `<svg viewBox="0 0 ${width} ${height}" aria-hidden="true"><path d="${String(path)}" /></svg>`;
  button.append('Continue with Facebook');
  return button;
}

/** The button waits for Facebook's library: pressed before, it would promise a window that never opens. */
function offerFacebook(place: HTMLElement, appId: string, tell: Tell): void {
  const provider = 'facebook';
  const page: FacebookWindow = window;
  const button = facebookButton();
  button.disabled = true;
  place.append(button);
  // Set before the script is requested at the end of this function, since the library looks for it
  // when it has loaded.
  page.fbAsyncInit = () => {
    page.FB?.init({ appId, autoLogAppEvents: true, xfbml: true, version: 'v14.0' });
    button.disabled = false;
  };
  button.addEventListener('click', () => {
    tell({ key: 'socialAuthStart', provider });
    // Called directly in the click handler, because browsers tend to block windows that don't open
    // from a user's action. Success is told by the presence of authResponse; the status serves
    // only to word a refusal.
    page.FB?.login(
      ({ status, authResponse }) =>
        tell(
          authResponse
            ? { key: 'socialAuthSuccess', provider, token: authResponse.accessToken }
            : { key: 'socialAuthError', provider, errorMsg: refusalText(status) },
        ),
      { scope: 'email' },
    );
  });
  // After a failed load the button stays disabled, as only fbAsyncInit enables it.
  loadScript(settings.facebookLoginScript).catch(() => Logger.error('Facebook login sdk not loaded'));
}

async function offerGoogle(place: HTMLElement, clientId: string, tell: Tell): Promise<void> {
  const container = document.createElement('div');
  container.className = 'qz-google';
  // Added before the wait for the library, which keeps its place in the page however long the
  // loading takes.
  place.append(container);
  const identity = await loadGoogleIdentity(clientId, (token) =>
    tell({ key: 'socialAuthSuccess', provider: 'google', token }),
  );
  if (identity) identity.renderButton(container, { theme: 'outline', size: 'large', shape: 'pill', width: 250 });
  else Logger.error('Google signin sdk not loaded');
}

function open(): void {
  const query = new URLSearchParams(window.location.search);
  const tell = embeddingPage();
  if (!tell) return;
  const wrapper = document.createElement('main');
  document.body.append(wrapper);
  const [appId, clientId] = [query.get('facebookAppId'), query.get('googleClientId')];
  // Both functions add their element before waiting for anything, so Facebook stands above Google
  // whichever library arrives first.
  if (appId && settings.facebookLoginScript) offerFacebook(wrapper, appId, tell);
  if (clientId) void offerGoogle(wrapper, clientId, tell);
}

open();
