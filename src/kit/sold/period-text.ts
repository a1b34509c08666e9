/** How long a membership runs: so many cycles, or with 0 until the member ends it. */
export const periodText = (cycles: number, cycleName?: string | null): string =>
  cycles ? [cycles, cycleName, 'cycles'].filter(Boolean).join(' ') : 'Until canceled';
