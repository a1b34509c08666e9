/** When an order can be delivered or picked up. */
export type DeliveryWindow =
  | 'Now'
  | 'Closed'
  | { readonly start?: string | Date | null; readonly end?: string | Date | null; readonly [key: string]: unknown }
  // The server's texts arrive typed as text.
  | (string & {});

export function asDate(window: DeliveryWindow | null | undefined, edge: 'start' | 'end'): Date | undefined {
  const value = typeof window === 'object' ? window?.[edge] : undefined;
  return value ? new Date(value) : undefined;
}
