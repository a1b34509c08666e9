/*
 * Builds the status line of a bank account from its verification record, or from its creation date
 * if it has none.
 */
import type { PaymentMethod } from '../../shared/payment-method';

const day = new Intl.DateTimeFormat('en-US', { dateStyle: 'medium' });
const moment = new Intl.DateTimeFormat('en-US', { dateStyle: 'medium', timeStyle: 'medium' });

/**
 * null is caught by itself, because new Date(null) is a valid date in 1970. Text that is no date
 * gives NaN; both end as an empty string.
 */
function written(format: Intl.DateTimeFormat, time: unknown): string {
  const date = new Date(time as string | number);
  return time == null || Number.isNaN(date.valueOf()) ? '' : format.format(date);
}

/**
 * 'in_progress' becomes 'In progress'. An empty status stays empty, as its first character is
 * undefined.
 */
const titled = (status: string): string => (status[0] ?? '').toUpperCase() + status.slice(1).replaceAll('_', ' ');

/** How far the verification of a bank account has come, in a sentence. */
export function verificationState({ hasVerificationData, verificationData, createdAt }: PaymentMethod): string {
  if (!hasVerificationData) return `Created At ${written(day, createdAt)}`;
  const { verification_status: status = '', state_details: details } = verificationData!;
  const { timestamp, latest_decline_reason: reason } = details ?? {};
  const state = `${status === 'pending' ? 'Pending review since' : `${titled(status)} at`} ${written(moment, timestamp)}`;
  return status === 'declined' && reason ? `${state} Decline Reason: ${reason}` : state;
}
