/** There is less of a product than the cart asks for. */
export class OutOfStockError extends Error {
  override readonly name = 'OutOfStockError';
}

/** The cart would hold products of another store. */
export class MultipleMerchantsError extends Error {
  override readonly name = 'MultipleMerchantsError';
}
