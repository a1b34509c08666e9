import { createServer, type Server } from 'node:http';
import { resolve } from 'node:path';
import express from 'express';
import { lanternPage } from './lantern-page';
import { merchantPage, returnsPage } from './page';

/** Merchants' own web sites. They know nothing of the platform but the address of the shop's script. */
export const merchantSite = (shop: string): Server => {
  const site = express();
  site.disable('x-powered-by');
  site.get('/', (_request, response) => void response.type('html').send(merchantPage(shop)));
  site.get('/lantern', (_request, response) => void response.type('html').send(lanternPage(shop)));
  site.get('/returns', (_request, response) => void response.type('html').send(returnsPage()));
  for (const file of ['site.css', 'lantern.css', 'lantern.js']) {
    site.get(`/${file}`, (_request, response) => response.sendFile(resolve(`server/merchant-site/${file}`)));
  }
  return createServer(site);
};
