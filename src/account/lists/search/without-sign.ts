/** "#58d2f7a3", as the shop prints the numbers of orders and invoices, which the server knows without the sign. */
export const withoutSign = (query: string): string => query.trim().replace(/^#\s*/, '');
