import { Router } from 'express';
import type { ConnectedOption } from '../../src/product-page/connected-options/connected-option';
import { jsonWithAddresses, ownAddress } from '../assets';
import { findProduct, type ProductOption } from './shelf';

/** Products whose sizes were gathered from all stores beforehand: this one is missing in most of them. */
const PREPARED = ['6525'];

const connectedOption = ({ option_id, option_params, product_id, option_display_data }: ProductOption) =>
  ({
    option_params,
    option_id,
    query: [option_params],
    product_id: [product_id!],
    images: option_display_data?.images ?? null,
  }) satisfies ConnectedOption;

/** Plain files of the asset host, without the envelope of a call. Every site may read them. */
export const connectedOptionFiles = (): Router => {
  const router = Router();
  router.get('/:webId/:file', (request, response) => {
    response.set('Access-Control-Allow-Origin', '*');
    const id = request.params.file.replace(/\.json$/, '');
    const product = PREPARED.includes(id) ? findProduct(id) : undefined;
    if (!product) {
      response.sendStatus(404);
      return;
    }
    const options = product.merchants[0]!.product_options.map(connectedOption);
    response.type('json').send(jsonWithAddresses({ options }, ownAddress(request)));
  });
  return router;
};
