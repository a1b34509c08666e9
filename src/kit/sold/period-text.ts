/** How long a membership runs: so many cycles, or with 0 until the member ends it. */
export const periodText = (cycles: number, cycleName = ''): string =>
  cycles ? `${cycles} ${cycleName} cycles` : 'Until canceled';
