import { settings } from './settings';

/**
 * Whether an end-to-end test runner drives this page. It shows itself on this window or on the one around it; the one
 * around a merchant's widget belongs to another site and can't be read, which counts as no runner.
 */
export function isUnderTestRunner(): boolean {
  const member = settings.testRunnerMember;
  if (!member) return false;
  const shows = (candidate: Window) => member in candidate && Boolean(Reflect.get(candidate, member));
  try {
    return shows(window) || shows(window.parent);
  } catch {
    return false;
  }
}
