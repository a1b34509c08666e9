import { errorText } from '../../shared/error-text';
import type { PostToUrlPage, PostToUrlParams } from './post-to-url';

/** Few pages post anything, so the code comes with the first request. The visitor hears of it when it gets lost. */
export async function latePost(params: PostToUrlParams, page: PostToUrlPage): Promise<object> {
  const { postToUrl } = await import('./post-to-url').catch((failure: unknown) => {
    page.showError(errorText(failure));
    throw failure;
  });
  return postToUrl(params, page);
}
