import { Router } from 'express';
import { ASSETS, jsonWithAddresses, ownAddress } from '../assets';

/** Shops outside the platform. Nobody checks what they write about themselves. */
const REFERENCES: Readonly<Record<string, unknown>> = {
  'quay-cellar': {
    name: 'The Quay Cellar',
    logo: `${ASSETS}/pictures/brands/northgate.svg`,
    merchantColorBackground: '#e7eef5',
    unavailable_states: ['UT'],
  },
  'corner-still': {
    name: 'Corner Still',
    logo: 'javascript:alert(1)',
    merchantColorBackground: 'red; position: fixed',
    unavailable_states: [],
  },
  tricky: { name: 'Free Bottles', logo: '', unavailable_states: [] },
  'sold-out': { name: 'Sold Out & Sons', unavailable_states: [] },
  'west-only': { name: 'Out West', unavailable_states: ['NY', 'MA'] },
  nameless: { logo: '' },
};

/** Where they sell a product. Most products have no such file. */
const ADDRESSES: Readonly<Record<string, Readonly<Record<string, unknown>>>> = {
  '6211': {
    tricky: "javascript:document.title='Taken over'",
    'quay-cellar': 'https://quay-cellar.example/gin/coastal',
    'sold-out': '',
    'west-only': 'https://out-west.example/coastal-gin',
    nameless: 'https://nameless.example/',
    unknown: 'https://unknown.example/',
    'corner-still': 'https://corner-still.example/coastal-gin?size=750',
  },
};

/** Plain files of the asset host, without the envelope of a call. */
export const externalStoreFiles = (): Router => {
  const router = Router();
  router.get('/:file.json', (request, response, next) => {
    const { file } = request.params;
    const content = file === 'references' ? REFERENCES : Object.hasOwn(ADDRESSES, file) && ADDRESSES[file];
    if (!content) return next();
    response.type('json').send(jsonWithAddresses(content, ownAddress(request)));
  });
  return router;
};
