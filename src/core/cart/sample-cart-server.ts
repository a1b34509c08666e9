// eslint-disable-next-line house/borders -- until the tests in this folder take it from there
export * from '../testing/sample-cart-server';
