import { readUrl } from './read-url';

/** Keys whose values open somebody's session, password or bank account. */
const SECRETS = [
  'guest-customer-token',
  'verification_details',
  'reset_email_token',
  'reset_password_token',
  'reset_token',
  'token',
];

/** A page's address as statistics and advertising networks may see it. */
export function reportedAddress(address: string = window.location.href): string {
  const url = readUrl(address);
  const secrets = SECRETS.filter((key) => url?.searchParams.has(key));
  // An address without secrets stays as it was written: touching its query would encode it anew.
  if (!url || !secrets.length) return address;
  secrets.forEach((key) => url.searchParams.delete(key));
  return url.href;
}
