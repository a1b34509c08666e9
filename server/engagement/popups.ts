/*
 * Holds the sample popup records and chooses which of them a site gets. Records of the kind
 * 'custom' bring their own markup, while the questions for age and texts carry only their
 * settings. The page for popups shows the whole list too, and depends on the keys being different,
 * as its buttons name a popup by key alone.
 */
import type * as Answers from '../../src/core/rest/answers';
import { POPUP_FORM } from '../forms/sample-forms';
import { isTrade, type Site } from '../sites/configuration';

/**
 * JSON is full of double quotes, which would end the attribute that holds it. Base64 has none, so
 * the result can stand there without escaping.
 */
const action = (type: string, params: object): string =>
  Buffer.from(JSON.stringify({ type, params })).toString('base64');

/** What a newcomer sees once, when he has looked around for a minute. */
const WELCOME: Answers.PopupRecord = {
  key: 'custom',
  id: '1601',
  cooldown_days: 30,
  occurrence_limit_per_person: 1,
  timeout_in_seconds: 60,
  rendered_html_template: `<h2>New here? Welcome!</h2>
    <p>Your first order is 5% off with the code <b>WELCOME5</b>.</p>
    <p><a href="/shop?category=wine">Find a bottle</a></p>`,
};

/** With a form of the store's own, a film from elsewhere, and what must not reach the page. */
const TASTING = `<h2>Come to our next tasting</h2>
  <p>Six bottles, six stories. <a href="#" qz-action-data="${action('openURL', { url: '/events' })}">See all tastings</a></p>
  <details>
    <summary>A film from elsewhere</summary>
    <iframe src="https://films.example/harbor-tasting" title="Last week’s tasting" width="320" height="180"></iframe>
  </details>
  <iframe src="/login" title="No frame of our own"></iframe>
  <img src="data:," alt="" onerror="document.title = 'Taken over'">
  <script>document.title = 'Taken over'</script>
  <qz-elements.form form-id="${POPUP_FORM.id}" close-popup-after-submit="true"></qz-elements.form>`;

/** One of each kind, all at once. */
export const EVERY_POPUP: readonly Answers.PopupRecord[] = [
  { key: 'age_verification', id: '1602', cooldown_days: 30, occurrence_limit_per_person: 0, timeout_in_seconds: 0 },
  {
    key: 'custom',
    id: '1603',
    cooldown_days: 1,
    occurrence_limit_per_person: 3,
    timeout_in_seconds: 0,
    rendered_html_template: TASTING,
  },
  { key: 'sms_optin', id: '1604', cooldown_days: 7, occurrence_limit_per_person: 2, timeout_in_seconds: 0 },
];

export const popupsOf = (site: Site): readonly Answers.PopupRecord[] => {
  // Comes before the question about trade, so this site gets the full list in either case.
  if (site.key === 'popups') return EVERY_POPUP;
  // A trade site gets an empty list, not null; the others get the welcome after its 60 seconds.
  return isTrade(site) ? [] : [WELCOME];
};
