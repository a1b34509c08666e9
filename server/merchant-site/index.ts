import { createServer, type Server } from 'node:http';
import { resolve } from 'node:path';
import express from 'express';
import { merchantPage } from './page';

/** A merchant's own web site. It knows nothing of the platform but the address of the shop's scripts. */
export const merchantSite = (shop: string, dev: boolean): Server => {
  const site = express();
  site.disable('x-powered-by');
  site.get('/', (_request, response) => void response.type('html').send(merchantPage(shop, dev)));
  site.get('/site.css', (_request, response) => response.sendFile(resolve('server/merchant-site/site.css')));
  return createServer(site);
};
