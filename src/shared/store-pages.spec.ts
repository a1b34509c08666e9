/*
 * Checks which origin links to the store get under different window settings, and how
 * `safeAddress` completes typed addresses. The settings go onto `window` itself, where
 * `storeOrigin` reads them at each call.
 */
import { expect, it, onTestFinished } from 'vitest';
import { safeAddress } from './leave-page';
import { cartPage, onStoreSite, productGroupPage } from './store-pages';

const SHOP = 'https://shop.test';

// With an empty origin the path stays as it is: '.' doesn't start with http, and in the last row
// `storeOrigin` outranks `hostName`.
it.each([
  ['on its own site', {}, {}, ''],
  ['in the phone app', { hostName: '.' }, {}, ''],
  ["on a merchant's page", { hostName: SHOP }, {}, SHOP],
  ['of a merchant who has them himself', { hostName: SHOP }, { storeOrigin: location.origin }, ''],
])("finds the store's pages %s", (_, ostrelWidget, ostrelWidgetLoaderConfig, origin) => {
  Object.assign(window, { ostrelWidget, ostrelWidgetLoaderConfig });
  onTestFinished(() => void Object.assign(window, { ostrelWidget: undefined, ostrelWidgetLoaderConfig: undefined }));
  expect([onStoreSite('/shop'), cartPage(7), productGroupPage('gifts'), onStoreSite('https://else.test/')]).toEqual([
    `${origin}/shop`,
    `${origin}/cart?cart-id=7`,
    `${origin}/shop/product-groups/gifts`,
    'https://else.test/',
  ]);
});

// A name like menu.docx stays relative to the document, though it is dotted like a host.
it.each([
  ['tastings.example/gin?a=1', 'https://tastings.example/gin?a=1'],
  ['www.pellworth.example:8080', 'https://www.pellworth.example:8080/'],
  ['/shop', `${location.origin}/shop`],
  ['menu.docx', new URL('menu.docx', document.baseURI).href],
  ['label.avif?v=2', new URL('label.avif?v=2', document.baseURI).href],
  ['index.php/menu', new URL('index.php/menu', document.baseURI).href],
  ['mailto:a@b.example', 'mailto:a@b.example'],
])('reads %s as the one who typed it', (typed, address) => {
  expect(safeAddress(typed)).toBe(address);
});
