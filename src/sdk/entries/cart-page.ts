import { loadScript } from '../../shared/load-script';
import { Logger } from '../../shared/logger';
import { settings } from '../../shared/settings';
import { startFramedPage } from '../inner-frame/start-framed-page';

/** By then the cart has asked for what it needs itself. */
const SCREENING_DELAY_MS = 1000;

void startFramedPage('ostrelCart');

const fraudScript = settings.fraudScript;
if (fraudScript) {
  setTimeout(() => {
    loadScript(fraudScript).catch((failure: unknown) => Logger.error('Orders are not screened for fraud', failure));
  }, SCREENING_DELAY_MS);
}
