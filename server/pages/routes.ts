/*
 * Puts the pages and form actions of all areas on one Express router and answers addresses that
 * nothing else took. A page request goes through `visitOf`, which settles session, site and store,
 * then through the page's own function, and last through `send`, which lays it out. A form post
 * starts with the same visit but ends in a redirect. `visitOf` can set a cookie, so it has to run
 * before the answer is sent.
 */
import { readFile } from 'node:fs/promises';
import { resolve } from 'node:path';
import { Router, text, type Request, type RequestHandler, type Response } from 'express';
import type { Platform } from '../app';
import { AREAS } from '../areas';
import { ASSETS, ownAddress } from '../assets';
import { ReachablePaths } from '../reachable-paths';
import { findSite, siteOfStore, type Site } from '../sites/configuration';
import type { Session } from '../sessions';
import { requestData } from '../rest/request-data';
import { layout } from './layout';
import { missingPage, type Page, type Visit } from './page';

/** The design sheet of the client and the pages' own rules, in one file. */
const STYLE_FILES = [
  'src/styles/tokens.css',
  'server/pages/storefront.css',
  'server/pages/header.css',
  'server/pages/plain.css',
  ...AREAS.flatMap((area) => area.styles ?? []),
];

/**
 * The address wins over the cookie, and either counts only if the session's site has that store.
 * With the stores 1 and 2, `?store=9` and a cookie of 2 give 2; without the cookie it is the first
 * store, 1.
 */
const storeOf = (request: Request, session: Session, query: URLSearchParams): string => {
  const cookie = /(?:^|;\s*)qz_currentMerchantId=(\d+)/.exec(request.headers.cookie ?? '')?.[1];
  return (
    [query.get('store'), cookie].find((id) => id && session.site.storeIds.includes(id)) ?? session.site.storeIds[0]!
  );
};

/** Links of makers and marketplaces lead to stores of other sites. A marketplace sells for all of its stores itself. */
const siteOfLink = (site: Site, storeId: string | null): Site | undefined =>
  !storeId || site.storeIds.includes(storeId) || site.isMarketplace ? undefined : siteOfStore(storeId);

const visitOf = (platform: Platform, request: Request, response: Response): Visit => {
  const session = platform.sessions.of(request, response);
  const query = new URLSearchParams(request.originalUrl.split('?')[1] ?? '');
  // Set anew on each visit, so the value goes back to undefined once the cookie is gone.
  session.actingAs = /(?:^|;\s*)qz_actingAsEntity=(\d+)/.exec(request.headers.cookie ?? '')?.[1];
  const site = findSite(query.get('site') ?? '') ?? siteOfLink(session.site, query.get('store'));
  // This has to happen before `storeOf`, which checks the ids against the stores of
  // `session.site`.
  if (site) session.site = site;
  const storeId = storeOf(request, session, query);
  // The cookie keeps the store that was settled on, not the one asked for, so an id that the site
  // doesn't have is not remembered.
  if (query.has('store')) response.cookie('qz_currentMerchantId', storeId, { path: '/', sameSite: 'lax' });
  return { platform, session, request, query, params: request.params as Record<string, string>, storeId };
};

/**
 * Laid-out pages carry `ASSETS` as a mark, which is replaced only here, where the request tells
 * the address to put in.
 */
const send = (visit: Visit, page: Page, response: Response): void => {
  response
    .status(page.status ?? 200)
    .type('html')
    // With "no-store", Firefox keeps no page for the way back.
    .set('Cache-Control', 'private, no-cache')
    .send(layout(visit, page).text.replaceAll(ASSETS, ownAddress(visit.request)));
};

/** The last word on every address that nobody answered: people get a page, scripts and pictures a line. */
export const nothingHere =
  (platform: Platform): RequestHandler =>
  (request, response) => {
    if (!request.get('accept')?.includes('text/html')) {
      response.status(404).type('text').send('There is nothing here.');
      return;
    }
    const page = missingPage('This page is gone', 'Back to the store', '/');
    send(visitOf(platform, request, response), page, response);
  };

export const pageRoutes = (platform: Platform): Router => {
  const router = Router();
  const known = new ReachablePaths();
  for (const { paths, page } of AREAS.flatMap((area) => area.pages ?? [])) {
    for (const path of paths) known.add(path);
    router.get([...paths], (request, response) => {
      const visit = visitOf(platform, request, response);
      send(visit, page(visit), response);
    });
  }
  // Express runs handlers in the order they were added, so this must stand before the form
  // actions. It hands on the body as one string.
  router.use(text({ type: 'application/x-www-form-urlencoded' }));
  for (const { path, act } of AREAS.flatMap((area) => area.actions ?? [])) {
    // The action runs before the redirect is written. Status 303 makes the browser fetch the next
    // page with GET, so reloading that page doesn't send the form again.
    router.post(path, (request, response) =>
      response.redirect(303, act(visitOf(platform, request, response), requestData(request))),
    );
  }
  router.get('/favicon.ico', (_request, response) => response.redirect('/pictures/brands/mark.svg'));
  router.get('/storefront.css', async (_request, response) => {
    // The paths are resolved against the working directory, so the server has to be started from
    // the project's root. The order of the list is kept, and among rules of equal weight the later
    // file wins.
    const texts = await Promise.all(STYLE_FILES.map((file) => readFile(resolve(file), 'utf8')));
    response
      .type('css')
      .set('Cache-Control', platform.settings.dev ? 'no-cache' : 'public, max-age=600')
      .send(texts.join('\n'));
  });
  return router;
};
