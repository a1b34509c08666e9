/*
 * Renders a button and a preview for each sample popup, and below them the people who signed up
 * during the visit. An inline script fills the previews by position: the first preview gets the
 * first popup, and so on. Both must therefore follow the order of EVERY_POPUP, and no other
 * preview may stand before them. The buttons only dispatch an openPopup event with the key of
 * their popup.
 */
import { liveElement } from '../pages/elements';
import { heading, html, scriptValue } from '../pages/html';
import type { PageRoute } from '../pages/page';
import { EVERY_POPUP } from './popups';
import { keptSubscribers } from './sign-up-calls';

/**
 * Looked up by the key of a popup, so a new kind in EVERY_POPUP needs a name here for its heading
 * and button.
 */
const NAMES: Readonly<Record<string, string>> = {
  age_verification: 'The question for the age',
  custom: 'What the store has written',
  sms_optin: 'Offers by text',
};

/**
 * In seconds, like the field that it fills. The sample popups have a delay of 0 there.
 */
const HOUR = 3600;

export const popupPages: readonly PageRoute[] = [
  {
    paths: ['/popups'],
    // The delay is changed on copies, because popupsOf hands out the same records elsewhere. A
    // subscriber's line leaves out what is empty: without a name it is just the email, the phone
    // and the tags, with no doubled dots.
    page: ({ session }) => ({
      title: 'Popups',
      // Here they wait to be asked for.
      popups: EVERY_POPUP.map((popup) => ({ ...popup, timeout_in_seconds: HOUR })),
      main: html`${heading('Popups to try')}
        <p class="store-prose">
          Each opens with its button. <a href="/?site=popups">The site for popups</a> shows them by themselves, one on
          each page.
        </p>
        <p><button type="button" class="store-button" id="forget">Forget what I have seen</button></p>
        ${EVERY_POPUP.map(
          ({ key }) =>
            html`<section class="popup-sample">
              <h2>${NAMES[key]}</h2>
              <button type="button" class="store-button" data-popup="${key}">Open: ${NAMES[key]}</button>
              <div class="store-card">${liveElement('preview-popup')}</div>
            </section>`,
        )}
        <h2>Who has signed up</h2>
        ${keptSubscribers(session).length ? '' : html`<p>Nobody yet.</p>`}
        <ul>
          ${keptSubscribers(session).map(
            ({ email, name, phone, tags }) =>
              html`<li>${[email, name, phone, tags.join(', ')].filter(Boolean).join(' · ')}</li>`,
          )}
        </ul>
        <script>
          {
            const previews = document.getElementsByTagName('qz-elements.preview-popup');
            ${scriptValue(EVERY_POPUP)}.forEach((popup, index) => (previews[index].previewPopup = popup));
            for (const button of document.querySelectorAll('[data-popup]')) {
              const detail = { key: button.dataset.popup };
              button.onclick = () => window.dispatchEvent(new CustomEvent('openPopup', { detail }));
            }
            document.getElementById('forget').onclick = () => {
              for (const name of ['Invocation', 'Approval']) localStorage.removeItem('popups' + name + 'Times-v2');
              location.reload();
            };
          }
        </script>`,
    }),
  },
];
