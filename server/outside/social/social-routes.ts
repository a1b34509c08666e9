/*
 * Serves the window in which a visitor picks an account, and the endpoint that turns the pick into
 * a token. The page gets provider and client from its own address; its script adds the chosen
 * person, posts all three to /outside/social-tokens, hands the JSON answer to the window that
 * opened it, then closes. askAccount waits for that message, and giveSocialToken remembers whom
 * each token stands for until it is taken.
 */
import express, { Router } from 'express';
import { html } from '../../pages/html';
import { giveSocialToken, SOCIAL_PEOPLE } from './social-tokens';

/**
 * The value is a key of SOCIAL_PEOPLE, and the window's script posts it as person.
 */
const choice = (key: string, text: string) =>
  html`<p><button style="min-width:250px;min-height:44px;font:inherit" value="${key}">${text}</button></p>`;

/** The window in which a provider asks its visitor who he is. */
const accountWindow = (provider: string) =>
  html`<!doctype html>
    <html lang="en">
      <head>
        <meta charset="utf-8" />
        <meta name="viewport" content="width=device-width" />
        <title>Choose an account</title>
      </head>
      <body style="padding:16px;font:16px/1.5 system-ui">
        <h1 style="font-size:22px">Continue with ${provider}</h1>
        ${Object.entries(SOCIAL_PEOPLE).map(([key, { name, email }]) => choice(key, `${name}, ${email ?? 'without an email address'}`))}
        ${choice('', 'Not now')}
        <script>
          document.body.addEventListener('click', async ({ target }) => {
            if (target.value) {
              const query = new URLSearchParams(location.search);
              query.set('person', target.value);
              const response = await fetch('/outside/social-tokens', { method: 'POST', body: query });
              opener.postMessage(await response.json(), location.origin);
            }
            if (target.matches('button')) close();
          });
        </script>
      </body>
    </html>`;

/** The servers of those who sign people in for others. */
export const socialRoutes = (): Router => {
  const router = Router();
  // Anything but google is headed Facebook.
  router.get('/social-accounts', (request, response) =>
    response.type('html').send(accountWindow(request.query['provider'] === 'google' ? 'Google' : 'Facebook').text),
  );
  router.post('/social-tokens', express.urlencoded({ extended: false }), (request, response) => {
    const { provider, client, person } = request.body as Record<string, string>;
    // For an unknown person the token is undefined, which JSON leaves out, so the opener finds no
    // token in the answer.
    response.json({ token: giveSocialToken(provider ?? '', client ?? '', person ?? '') });
  });
  return router;
};
