/** The client's one way to the console. Messages begin with the speaker's name in brackets. */
export const Logger = {
  debug: (...parts: unknown[]): void => console.debug(...parts),
  log: (...parts: unknown[]): void => console.log(...parts),
  warn: (...parts: unknown[]): void => console.warn(...parts),
  error: (...parts: unknown[]): void => console.error(...parts),

  /** The failure that tells the cart that there is not enough of a product. */
  outOfStockError(message: string): Error {
    const failure = new Error(message);
    failure.name = 'OutOfStockError';
    return failure;
  },
};
