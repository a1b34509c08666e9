import type { Injector } from '@angular/core';
import { callRemote, registerRemote } from '../../shared/remote-functions';
import type { Sender } from '../../shared/window';
import { type ToastKind, ToastService } from './toast.service';

const REMOTE = 'Toasts_fromFrame';

interface FrameToast {
  readonly kind: ToastKind;
  readonly message: string;
}

/** The panel in which a frame lies may be closed by the time that it has something to say. */
export function tellPageAround(kind: ToastKind, message: string): void {
  if (window.parent !== window) callRemote(REMOTE, { kind, message } satisfies FrameToast).catch(() => undefined);
}

/** Says what nobody can read in a closed panel of this page. */
export function showUnseenToasts(injector: Injector): void {
  registerRemote(REMOTE, ({ kind, message }: FrameToast, { source }: Sender) => {
    const frame = [...document.querySelectorAll('iframe')].find(({ contentWindow }) => contentWindow === source);
    if (frame?.closest('[inert]')) injector.get(ToastService)[kind](message, { autoClose: false });
  });
}
