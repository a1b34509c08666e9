export interface InvoicePdfAddresses {
  readonly external_invoice_pdf_url?: string | null;
  readonly invoice_pdf_url?: string | null;
}

export const InvoicePdfUtil = {
  pdfUrl: (invoice: InvoicePdfAddresses): string | undefined =>
    invoice.external_invoice_pdf_url || invoice.invoice_pdf_url || undefined,

  /** The server names a placeholder with "missing" in its address while the file is not there. */
  hasPdf(invoice: InvoicePdfAddresses): boolean {
    const address = InvoicePdfUtil.pdfUrl(invoice);
    return address !== undefined && !address.includes('missing');
  },
};
