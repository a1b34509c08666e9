import { readFile } from 'node:fs/promises';
import { resolve, sep } from 'node:path';
import express, { Router } from 'express';
import { WIDGET_PAGES } from '../../build/classic-scripts';
import type { Platform } from '../app';

const APPLE_PAY = '<script src="/outside/apple-pay.js"></script>';

const DEV_FOLDER = resolve('node_modules/.cache/widget-host');

/** Other sites load finished files, also from a store that runs from the sources. */
export const buildFromSources = async (): Promise<void> => {
  const { buildWidgetHost } = await import('../../build/widget-host');
  await buildWidgetHost(DEV_FOLDER, { fromSources: true });
};

/**
 * The pages, scripts and styles that other sites load. A deployment does as much: it tells the pages in frames which
 * sites may embed them, and browsers hear the same.
 */
export const widgetHost = ({ settings, embeddingSites }: Platform): Router => {
  const folder = settings.dev ? DEV_FOLDER : settings.clientFolder;
  const router = Router();

  router.get('/:name.html', async (request, response, next) => {
    if (!Object.hasOwn(WIDGET_PAGES, request.params.name)) return next();
    const page = await readFile(`${folder}/${request.params.name}.html`, 'utf8');
    // Safari brings Apple Pay along; here the wallets' pages get it from its stand-in.
    const applePay = request.params.name.startsWith('unified_payments') ? APPLE_PAY : '';
    const text = page.replace('</head>', `${applePay}</head>`);
    const sites = embeddingSites.join(' ');
    response
      .type('html')
      .set({ 'Cache-Control': 'no-cache', 'Content-Security-Policy': `frame-ancestors 'self' ${sites}` })
      .send(
        text.replace(
          'name="ostrel-embedding-sites" content=""',
          () => `name="ostrel-embedding-sites" content="${sites}"`,
        ),
      );
  });
  if (settings.dev) {
    // Other sites know the component build by its finished files.
    router.get('/ostrel-elements-es2015.js', (_request, response) => {
      response.type('js').set('Access-Control-Allow-Origin', '*');
      response.send("import '/@vite/client';\nimport '/src/core/main.ts';\n");
    });
    router.get('/ostrel-elements-styles.css', (_request, response) => response.redirect('/src/styles/elements.css'));
  }
  // In the phone, this file belongs to the app.
  router.get('/native-bridge.js', (_request, response) => response.sendFile(resolve('server/phone/native-bridge.js')));
  // Module scripts are only taken over from another site when it says so.
  router.use(
    express.static(folder, {
      index: false,
      setHeaders: (response, path) => {
        response.set('Access-Control-Allow-Origin', '*');
        // Another build has another version in its scripts' addresses, and other names for changed chunks.
        const isChunk = path.startsWith(resolve(folder, 'elements') + sep);
        const isVersioned = !settings.dev && path.endsWith('.js') && (isChunk || 'v' in response.req.query);
        // The next page of a visit need not ask whether the others still hold.
        const lifetime = isVersioned ? 'max-age=31536000, immutable' : 'max-age=600';
        if (!settings.dev) response.set('Cache-Control', `public, ${lifetime}`);
      },
    }),
  );
  return router;
};
