import { json, Router } from 'express';
import type { Platform } from '../app';
import { jsonWithAddresses, ownAddress } from '../assets';
import { findProduct } from '../products/shelf';
import { recordOf, textOf, textsOf } from '../rest/request-data';
import { makeTrouble } from '../trouble/troubles';
import { hostileAnswer } from './hostile-answer';
import { recommend } from './recommendations';

/** A question about tricks gets an answer that tries them. */
const TRICKS = /\btricks?\b/i;

/**
 * The assistant's own service, which knows neither keys nor envelopes. Trouble on request: `post generation` comes late,
 * `failed` is no JSON, and `refused` has no result.
 */
export const generationRoutes = (platform: Platform): Router => {
  const router = Router();
  router.use(makeTrouble(platform));
  router.post('/generation', json({ limit: '5mb' }), (request, response) => {
    const question = recordOf(request.body);
    const query = textOf(question['query']);
    const earlier = question['previous_context'];
    if (
      !query ||
      !textOf(question['merchant_id']) ||
      !Array.isArray(question['merchant_ids']) ||
      !Array.isArray(earlier)
    ) {
      response.status(400).json({ error: 'A question has merchant_id, merchant_ids, query and previous_context.' });
      return;
    }
    const asked = textsOf(earlier);
    const container = TRICKS.test(query)
      ? hostileAnswer(findProduct('6102')!)
      : recommend(platform.sessions.of(request, response), {
          query,
          storeIds: textsOf(question['merchant_ids']),
          earlier: asked,
        });
    const result = { container, previous_context: [query, ...asked].slice(0, 3) };
    response.type('json').send(jsonWithAddresses({ data: { result } }, ownAddress(request)));
  });
  return router;
};
