import { resolve } from 'node:path';
import { build } from 'esbuild';
import { Router } from 'express';
import { mapPages } from './map-pages';
import { processorRoutes } from './processors/processor-routes';
import { socialRoutes } from './social/social-routes';

const SCRIPTS: readonly string[] = [
  'maps',
  'captcha',
  'card-field',
  'braintree',
  'adyen',
  'stripe',
  'google-pay',
  'apple-pay',
  'google-identity',
  'facebook-login',
];

/** Small stand-ins for outside services. Their scripts are put together when a page first asks for one. */
export const outsideScripts = (): Router => {
  const router = Router();
  const built = new Map<string, Promise<string>>();

  const bundle = async (name: string): Promise<string> => {
    const result = await build({
      entryPoints: [resolve(`server/outside/${name}.ts`)],
      bundle: true,
      format: 'iife',
      target: 'es2022',
      write: false,
    });
    return result.outputFiles[0]?.text ?? '';
  };

  router.use('/maps', mapPages());
  router.get('/adyen/*rest.css', (_request, response) => void response.type('css').send('[data-cse]{display:block}'));
  router.use(processorRoutes());
  router.use(socialRoutes());
  // The processor has a file for each part of its library; here every one holds them all.
  router.get(['/:file', '/:file/*rest'], async (request, response) => {
    const [, name = ''] = /^\/([\w-]+)/.exec(request.path) ?? [];
    if (!SCRIPTS.includes(name)) {
      response.sendStatus(404);
      return;
    }
    const script = built.get(name) ?? bundle(name);
    built.set(name, script);
    response.type('js').send(await script);
  });
  return router;
};
