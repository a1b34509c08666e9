import { errorText } from '../../../shared/error-text';
import { AdvisedFailure } from '../step/advised-failure';

/** These customers only have to sign in: the store's advice for those who can't sign up would mislead them. */
const HAS_ACCOUNT = ['account already exists', 'has already signed up'];

/** Why a business could not sign up or be verified, with the store's advice where it helps. */
export function getValidationError(failure: unknown, advice: string | null | undefined): Error {
  const words = errorText(failure);
  const isAdvised = advice && !HAS_ACCOUNT.some((known) => words.includes(known));
  return isAdvised ? new AdvisedFailure(words, advice) : new Error(words);
}
