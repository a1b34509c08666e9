import { resolve } from 'node:path';
import { build } from 'esbuild';
import { Router } from 'express';

/** Substitutes for scripts of other companies, so that the store runs without them. Each is one file beside this one. */
const SCRIPTS = ['maps', 'captcha'];

const bundle = async (name: string): Promise<string> => {
  const { outputFiles } = await build({
    entryPoints: [resolve('server/outside', `${name}.ts`)],
    bundle: true,
    write: false,
    format: 'iife',
    target: 'es2022',
  });
  return outputFiles[0]!.text;
};

export const outsideRoutes = (): Router => {
  const router = Router();
  for (const name of SCRIPTS) {
    router.get(`/${name}.js`, async (_request, response) => {
      response
        .type('js')
        .set('Cache-Control', 'no-cache')
        .send(await bundle(name));
    });
  }
  return router;
};
