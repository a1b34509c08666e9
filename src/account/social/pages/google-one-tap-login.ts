import { Logger } from '../../../shared/logger';
import { embeddingPage } from './embedding-page';
import { loadGoogleIdentity } from './google-identity';

/** Asks with which Google account the visitor wants to sign in. The page itself shows nothing. */
async function openPrompt(): Promise<void> {
  const clientId = new URLSearchParams(window.location.search).get('googleClientId');
  const tell = embeddingPage();
  if (!clientId || !tell) return;
  const identity = await loadGoogleIdentity(clientId, (token) => tell({ key: 'googleOneTapAuthSuccess', token }));
  if (identity) identity.prompt();
  else Logger.error('[initializeGoogleSigninOneTapAuthIfLoaded] Google signin sdk not loaded');
}

void openPrompt();
