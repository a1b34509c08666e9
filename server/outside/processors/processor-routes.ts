import express, { Router } from 'express';
import { agree, confirm, tokenise, type TypedCard } from './card-tokens';

/** One field of a processor's card form, alone on a page of the processor's own. */
const CARD_FIELD = `<!doctype html>
<html lang="en">
  <meta charset="utf-8" />
  <title>Card field</title>
  <style>
    html, body, input { box-sizing: border-box; width: 100%; height: 100%; margin: 0; background: transparent; }
    input { padding: 0; border: 0; outline: 0; color: #1d1d24; font: 16px system-ui; }
    input.invalid { color: #b3261e; }
  </style>
  <input inputmode="numeric" />
  <script src="/outside/card-field.js"></script>
</html>`;

/** Payments that a library made by itself: the real ones do, when a page hands them a session and no way to order. */
const sessionPayments: string[] = [];

/**
 * The servers of the payment processors. Cards are typed on their origin and stay there: the store gets tokens.
 */
export const processorRoutes = (): Router => {
  const router = Router();
  // Wallets and the phone app's forms ask from the page itself.
  router.use((request, response, next) => {
    response.set({ 'Access-Control-Allow-Origin': '*', 'Access-Control-Allow-Headers': 'content-type' });
    if (request.method === 'OPTIONS') response.sendStatus(204);
    else next();
  });
  router.get('/card-field.html', (_request, response) => response.type('html').send(CARD_FIELD));
  router.post('/cards', express.json(), (request, response) => response.json(tokenise(request.body as TypedCard)));
  router.post('/confirmations', express.json(), (request, response) => {
    const { token, isApproved } = request.body as { token: string; isApproved: boolean };
    confirm(token, isApproved);
    response.json({});
  });
  router.post('/wallets', express.json(), (request, response) => {
    const { gateway, wallet, amount } = request.body as { gateway: string; wallet: string; amount: number };
    response.json({ token: agree(gateway, wallet, amount) });
  });
  router.post('/session-payments', express.json(), (request, response) => {
    sessionPayments.push(String((request.body as { session?: string }).session));
    response.json({});
  });
  router.get('/session-payments', (_request, response) => response.json(sessionPayments));
  return router;
};
