import { createServer, type Server } from 'node:http';
import { resolve } from 'node:path';
import express from 'express';
import { textOf } from '../rest/request-data';
import { cellarPage } from './cellar-page';
import { kitPage } from './kit-page';
import { lanternPage } from './lantern-page';
import { merchantPage, returnsPage } from './page';
import { storesPage } from './stores-page';
import { yourShopPage } from './your-shop-page';

/** Merchants' own web sites. They know nothing of the platform but the address of the shop's script. */
export const merchantSite = (shop: string): Server => {
  const site = express();
  site.disable('x-powered-by');
  site.get('/', (_request, response) => void response.type('html').send(merchantPage(shop)));
  site.get('/lantern', (_request, response) => void response.type('html').send(lanternPage(shop)));
  site.get('/stores', ({ query: { product, chain } }, response) => {
    response.type('html').send(storesPage(shop, textOf(product), textOf(chain)));
  });
  site.get('/cellar', ({ query }, response) => {
    response.type('html').send(cellarPage(shop, textOf(query['as'])));
  });
  site.get('/long-table', ({ query }, response) => {
    response.type('html').send(kitPage(shop, textOf(query['see'])));
  });
  site.get('/your-shop', (_request, response) => void response.type('html').send(yourShopPage(shop)));
  site.get('/returns', (_request, response) => void response.type('html').send(returnsPage()));
  for (const file of ['site.css', 'kit.css', 'lantern.css', 'lantern.js', 'stores.js', 'cellar.js', 'your-shop.js']) {
    site.get(`/${file}`, (_request, response) => response.sendFile(resolve(`server/merchant-site/${file}`)));
  }
  return createServer(site);
};
