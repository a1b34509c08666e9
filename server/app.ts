import { createServer, type Server } from 'node:http';
import { resolve } from 'node:path';
import compression from 'compression';
import express, { type Express, type NextFunction, type Request, type Response } from 'express';
import { FLAGS } from '../build/flags';
import { AREAS } from './areas';
import { generationRoutes } from './assistant';
import { refused, Refusal, ResultCode } from './rest/envelope';
import { listen } from './listen';
import { merchantSite } from './merchant-site';
import { buildFromSources, widgetHost } from './merchant-site/widget-host';
import { outsideScripts } from './outside';
import { refuseCardNumbers } from './payments/no-card-numbers';
import { nothingHere, pageRoutes } from './pages/routes';
import { readBracketKeys } from './rest/request-data';
import { ApiRoutes } from './rest/api';
import { shareWithOwnSites } from './rest/cross-origin';
import { refuseForeignForms } from './rest/foreign-forms';
import { makeTrouble } from './trouble/troubles';
import { pictureRoutes } from './pictures';
import { connectedOptionFiles } from './products/connected-options';
import { Sessions } from './sessions';
import type { PlatformSettings } from './settings';
import { externalStoreFiles } from './showcase';

/** Everything that the calls and pages of one running platform share. */
export interface Platform {
  readonly settings: PlatformSettings;
  readonly sessions: Sessions;
  /** Statistics that clients reported, newest last. */
  readonly statistics: Record<string, unknown>[];
  /** Other web sites that may show this platform's pages in a frame. */
  readonly embeddingSites: string[];
  /** Has the last word on the data of an answer, or of a page. Journeys take something away. */
  retouch: (data: unknown, name: string) => unknown;
}

export interface RunningPlatform {
  readonly platform: Platform;
  readonly address: string;
  /** The merchant's own site, on another origin. */
  readonly merchantAddress: string;
  close(): Promise<void>;
}

/** Some GETs carry a whole cart in their address. */
const LONGEST_HEADER = 1024 * 1024;

/** Some calls begin with a slash of their own and arrive as `/api/v1//…`. */
const joinSlashes = (request: Request, _response: Response, next: NextFunction): void => {
  request.url = request.url.replace(/^[^?]*/, (path) => path.replace(/\/{2,}/g, '/'));
  next();
};

const restServer = (platform: Platform): express.Router => {
  const api = new ApiRoutes(platform);
  for (const addCalls of AREAS.flatMap((area) => area.calls)) addCalls(api);

  const router = express.Router();
  router.use(shareWithOwnSites(platform));
  router.use(
    express.json({ limit: '20mb' }),
    express.text({ type: 'application/x-www-form-urlencoded', limit: '20mb' }),
  );
  router.use((request, _response, next) => {
    // Callers write the same path with and without the ending.
    request.url = request.url.replace(/\.json(?=\?|$)/, '');
    next();
  });
  router.use(refuseCardNumbers);
  router.use(makeTrouble(platform));
  router.use(api.router);
  router.use((request, response) => {
    const description = `This platform has no call ${request.method} ${request.path.slice(1)}.`;
    response.json(refused(new Refusal(description, ResultCode.invalidParameter)));
  });
  return router;
};

const reportFailure = (failure: unknown, request: Request, response: Response, next: NextFunction): void => {
  if (response.headersSent) return next(failure);
  const status = (failure as { status?: unknown }).status;
  const isOwnFault = typeof status !== 'number' || status >= 500;
  if (isOwnFault) console.error(`${request.method} ${request.originalUrl}`, failure);
  response
    .status(isOwnFault ? 500 : status)
    .json(refused(new Refusal(isOwnFault ? 'The platform failed.' : 'The request could not be read.')));
};

/** The hosted storefront with its REST server, and a fresh store of sample records. Nothing is shared between two. */
const createPlatform = (settings: PlatformSettings): { platform: Platform; storefront: Express } => {
  const embeddingSites = [...settings.embeddingSites];
  const platform: Platform = {
    settings,
    sessions: new Sessions(),
    statistics: [],
    embeddingSites,
    retouch: (data) => data,
  };
  const storefront = express();
  storefront.disable('x-powered-by');
  // A host in front of it, on this machine, says under which address people know the store.
  storefront.set('trust proxy', 'loopback');
  storefront.set('query parser', readBracketKeys);
  storefront.use(compression());
  storefront.use(joinSlashes);
  storefront.use(refuseForeignForms);
  storefront.use('/api/v1', restServer(platform));
  storefront.use('/zemby-api', generationRoutes(platform));
  storefront.use('/pictures', pictureRoutes());
  storefront.use('/connected-product-options', connectedOptionFiles());
  // Plain files that the platform keeps for all stores, under the paths of its asset host. Every site may read them.
  const readableEverywhere = {
    setHeaders: (response: Response) => void response.set('Access-Control-Allow-Origin', '*'),
  };
  storefront.use(express.static(resolve('server/asset-files'), readableEverywhere));
  storefront.use('/destinations-external-stores', externalStoreFiles());
  storefront.use('/phone', express.static(resolve('server/phone/frame')));
  storefront.use('/outside', outsideScripts());
  storefront.use(pageRoutes(platform));
  storefront.use(widgetHost(platform));
  return { platform, storefront };
};

const addClientSources = async (storefront: Express, server: Server): Promise<() => Promise<void>> => {
  const { createServer: createVite } = await import('vite');
  const vite = await createVite({
    configFile: 'vite.config.ts',
    appType: 'custom',
    server: { middlewareMode: true, hmr: { server } },
  });
  storefront.use('/images', express.static(resolve('src/images')));
  storefront.use('/images/flags', express.static(resolve(FLAGS)));
  for (const folder of ['sf_assets', 'e-gift-card']) {
    storefront.use(`/${folder}`, express.static(resolve('src/images', folder)));
  }
  storefront.use(vite.middlewares);
  await buildFromSources();
  vite.watcher.on('change', async (file) => {
    if (!/[\\/]src[\\/](sdk|shared|widgets)[\\/]/.test(file)) return;
    await buildFromSources();
    vite.ws.send({ type: 'full-reload' });
  });
  return () => vite.close();
};

/** Starts a platform of its own. Tests and benchmarks ask for port 0 and get any free one. */
export const startPlatform = async (settings: PlatformSettings): Promise<RunningPlatform> => {
  const { platform, storefront } = createPlatform(settings);
  const server = createServer({ maxHeaderSize: LONGEST_HEADER }, storefront);
  const stopSources = settings.dev ? await addClientSources(storefront, server) : undefined;
  storefront.use(nothingHere(platform));
  storefront.use(reportFailure);

  const store = await listen(server, settings.port, settings);
  const merchant = await listen(merchantSite(store.address), settings.merchantPort, settings).catch(async (failure) => {
    await store.close();
    throw failure;
  });
  // The number in place of the name is another domain to browsers, as merchants have them.
  platform.embeddingSites.push(merchant.address, merchant.address.replace(settings.host, '127.0.0.1'));
  return {
    platform,
    address: store.address,
    merchantAddress: merchant.address,
    close: async () => {
      await stopSources?.();
      await Promise.all([store.close(), merchant.close()]);
    },
  };
};
