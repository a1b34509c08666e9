import type { Injector } from '@angular/core';
import { reloadPage } from '../../shared/leave-page';
import { lateFiles } from '../elements/preload-chunks';
import { ToastService } from '../toasts/toast.service';
import { typedFormsOf } from '../typing/typed-forms-of-shopper';

const RENEWED = 'This shop has just been renewed. Please load the page again to go on.';
/** Somebody waits for the file, and hears only then that it did not come. */
const PATIENCE_MS = 4_000;

/** Whether the host answers and has no such file, or another page in its place. Without a line nobody can tell. */
async function isGone(file: string): Promise<boolean> {
  const signal = AbortSignal.timeout(PATIENCE_MS);
  const ask = (mode: RequestMode) => fetch(file, { method: 'HEAD', cache: 'no-store', mode, signal });
  try {
    const { ok, status, headers } = await ask('cors');
    return ok ? !headers.get('Content-Type')?.includes('javascript') : status < 500;
  } catch {
    // Pages of other sites may read the host's scripts, but often not its word that there is none.
    return ask('no-cors').then(
      () => true,
      () => false,
    );
  }
}

/** A page outlives a release, after which the host may have taken away what it has not loaded yet. */
export function offerRenewal(injector: Injector): void {
  const forms = typedFormsOf(injector);
  const loadAgain = () => {
    forms.keep();
    reloadPage();
  };
  lateFiles.onFailure = async (file) => {
    if (!(await isGone(file))) return;
    const action = { label: 'Load Again', act: loadAgain };
    injector.get(ToastService).warning(RENEWED, { autoClose: false, action });
    lateFiles.goneBecause = RENEWED;
    throw new Error(RENEWED);
  };
}
