/*
 * Serves one page at /elements on which live elements and three dialogs can be tried by hand. Its
 * scripts act as a merchant's own would: buttons call the client's modalInitiator, and each
 * outcome is written to the one paragraph with the id "answer". The initiator is looked up at the
 * click, not while the page loads, so the client may arrive later than the script. Setting the
 * text also clears a signature picture that an earlier try left there.
 */
import { ASSETS } from '../assets';
import { liveElement } from '../pages/elements';
import { html, type Html } from '../pages/html';
import type { PageRoute } from '../pages/page';

/** The dialogs are opened as a merchant's own page would open them, through what the client publishes. */
const dialogs = html`
  <p>
    <button type="button" class="store-button" id="ask-age">Ask for the age</button>
    <button type="button" class="store-button" id="ask-signature">Ask for a signature</button>
    <button type="button" class="store-button" id="ask-confirmation">Ask for a confirmation</button>
  </p>
  <p id="answer" class="store-prose" role="status"></p>
  <script>
    {
      const answer = document.getElementById('answer');
      const opener = () => window.ostrelElements.modalInitiator;
      document.getElementById('ask-age').onclick = () =>
        opener().openAgeVerificationModal({
          header: 'Are you 21 or older?',
          description: 'We sell alcohol, so we have to ask.',
          onVerification: (isOfAge) => (answer.textContent = isOfAge ? 'Welcome in!' : 'See you later.'),
        });
      document.getElementById('ask-signature').onclick = async () => {
        const signature = await opener().openSignatureModal();
        answer.textContent = signature ? '' : 'Nothing was signed.';
        if (signature) answer.append(Object.assign(new Image(350, 100), { src: signature, alt: 'Your signature' }));
      };
      document.getElementById('ask-confirmation').onclick = async () => {
        const question = { title: 'Clear this page?', body: 'Its answer will be gone.', confirmText: 'Clear it' };
        const isConfirmed = (await opener().openConfirmationModal(question)) === true;
        answer.textContent = isConfirmed ? 'Cleared.' : 'Nothing was cleared.';
      };
    }
  </script>
`;

/**
 * The last script looks for the scheduler as soon as it is read, so it must stay below that
 * element. It finds the answer paragraph only when a time is chosen, but the dialogs have to be on
 * the page for that. The time is written as New York has it, whatever the zone of the browser.
 */
const main: Html = html`
  <h1 class="store-heading">Elements to try</h1>
  <p class="store-prose">
    What no other page of the sample store shows. <a href="/deliveries">Deliveries to follow</a> and
    <a href="/content">content to try</a> have pages of their own.
  </p>
  ${liveElement('product.share', { baseUrl: ASSETS, type: 'product', id: '6102' })}
  ${liveElement('views-reflector', { views: 1250, tooltipText: 'People who looked at this' })} ${dialogs}
  ${liveElement('time-scheduler')}
  <script>
    document.getElementsByTagName('qz-elements.time-scheduler')[0].onTimeSelected = (time) => {
      document.getElementById('answer').textContent =
        'See you on ' + time.toLocaleString('en-US', { timeZone: 'America/New_York' }) + '.';
    };
  </script>
`;

/**
 * The markup is put together once at load, and each visit gets the same.
 */
export const sampleElementPages: readonly PageRoute[] = [
  { paths: ['/elements'], page: () => ({ title: 'Elements to try', main }) },
];
