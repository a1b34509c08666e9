import { liveElement } from '../pages/elements';
import { heading, html, type Html } from '../pages/html';
import { missingPage, type PageRoute } from '../pages/page';
import { keptSubmissions } from './form-calls';
import { POPUP_FORM, SAMPLE_FORMS } from './sample-forms';

const LONGEST_ANSWER = 60;

const answerText = (value: unknown): string => {
  const text = typeof value === 'string' ? value : JSON.stringify(value);
  return text.length > LONGEST_ANSWER ? `${text.slice(0, LONGEST_ANSWER)}… (${text.length} characters)` : text;
};

/** A dialog as any page of a store can open it, with the form put inside. */
const inPopup = html`<p><button type="button" class="store-button" id="ask">Answer a question</button></p>
  <script>
    document.getElementById('ask').onclick = () => {
      window.ostrelElements.modalInitiator.openConfirmationModal({
        title: 'How did you find us?',
        rawBody: '<div class="popup-form"></div>',
        declineText: 'Not now',
      });
      const place = setInterval(() => {
        const body = document.querySelector('.qz-dialog .popup-form');
        if (!body) return;
        clearInterval(place);
        const form = document.createElement('qz-elements.form');
        form.setAttribute('form-id', '${POPUP_FORM.id}');
        form.setAttribute('close-popup-after-submit', 'true');
        body.append(form);
      }, 50);
    };
  </script>`;

const plainForm: Html = html`<p>The form appears in a moment. If it doesn’t, just call us.</p>`;

export const formPages: readonly PageRoute[] = [
  {
    paths: ['/forms'],
    page: ({ session }) => ({
      title: 'Forms',
      main: html`${heading('Forms that the store has defined')}
        <ul class="store-cards">
          ${SAMPLE_FORMS.map(
            ({ id, title, shows }) =>
              html`<li class="store-card">
                <h2><a href="/forms/${id}">${title}</a></h2>
                <p>${shows}</p>
              </li>`,
          )}
          <li class="store-card">
            <h2><a href="/sign-up">Sign up step by step</a></h2>
            <p>The store decides what it asks next. Under 21, the last step is refused.</p>
          </li>
        </ul>
        <h2>What the store has received from you</h2>
        ${keptSubmissions(session).length ? '' : html`<p>Nothing yet.</p>`}
        ${keptSubmissions(session).map(
          ({ id, title, answers }) =>
            html`<h3>#${id}: ${title}</h3>
              <dl class="plain-properties">
                ${answers.map(
                  ([name, value]) =>
                    html`<div>
                      <dt>${name}</dt>
                      <dd>${answerText(value)}</dd>
                    </div>`,
                )}
              </dl>`,
        )}`,
    }),
  },
  {
    paths: ['/sign-up'],
    page: () => ({
      title: 'Sign up',
      main: html`<h1 class="store-heading store-hidden">Sign up</h1>
        ${liveElement('unified-signup', {}, plainForm)}`,
    }),
  },
  {
    paths: ['/forms/:formId'],
    samples: SAMPLE_FORMS.map(({ id }) => `/forms/${id}`),
    page: ({ params }) => {
      const form = SAMPLE_FORMS.find(({ id }) => id === params['formId']);
      if (!form) return missingPage('This form is gone', 'All forms', '/forms');
      return {
        title: form.title ?? 'Form',
        main: html`<h1 class="store-heading store-hidden">${form.title}</h1>
          ${form === POPUP_FORM ? inPopup : liveElement('form', { formId: form.id }, plainForm)}
          <p><a href="/forms">All forms</a></p>`,
      };
    },
  },
];
