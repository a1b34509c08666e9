import type { RequestHandler } from 'express';

/**
 * The session cookie has to reach frames on merchants' sites, so it comes along with forms of any site. None of them may
 * act for whoever is signed in here.
 */
export const refuseForeignForms: RequestHandler = (request, response, next) => {
  const isForeign = request.get('sec-fetch-site') === 'cross-site' && request.get('sec-fetch-mode') === 'navigate';
  if (isForeign && request.method === 'POST') response.status(403).send('This form belongs to another site.');
  else next();
};
