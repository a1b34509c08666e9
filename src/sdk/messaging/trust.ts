import { mayEmbed } from '../../shared/embedding-sites';
import { isMainWindow } from '../../shared/page-elements';
import { readUrl } from '../../shared/read-url';
import type { Sender } from '../../shared/window';
import { sdkNamespace } from '../namespace';
import { error_log } from '../utilities/values';

export interface KnownWindow {
  readonly origin: string;
  /** Whether its document is known to be there. */
  isUp?: boolean;
}

/**
 * The windows that this page has agreed to talk to: the frames that it injected, and its parent. They lie on the shared
 * namespace, because a page can carry two copies of this code. A frame can be sent elsewhere by a link in it, so the
 * window alone proves nothing.
 */
function knownWindows(): WeakMap<Window, KnownWindow> {
  return (sdkNamespace().knownWindows ??= new WeakMap());
}

export function trustWindow(other: Window, origin: string): void {
  knownWindows().set(other, { origin });
}

export const knownWindow = (other: Window): KnownWindow | undefined => knownWindows().get(other);

/** A frame starts with an empty document of this page's own, which belongs to nobody. */
function hasDocument(frame: Window): boolean {
  try {
    return frame.document.URL !== 'about:blank';
  } catch {
    return true;
  }
}

/** The origin that may read what is sent to a frame; none before its document is there, or the browser complains. */
export function readerOf(frame: Window | null): string | undefined {
  const known = frame && knownWindow(frame);
  if (!known) throw new Error('The frame is not on the page, or not of the widget layer');
  return (known.isUp ||= hasDocument(frame)) ? known.origin : undefined;
}

const NONE: readonly never[] = [];

/** The windows of the frames that this page injected, as they are now. */
export function presentFrames(): readonly (Window | null)[] {
  const { widgetFrames, iframes = NONE } = sdkNamespace();
  if (widgetFrames) for (const one of widgetFrames) if (one.frame!.contentWindow !== iframes[one.place]) one.follow();
  return iframes;
}

/**
 * The origin for which messages to the parent are meant. Before the parent has spoken, the browser's word for it counts
 * when it names a listed site; where that is wrong, the browser delivers nothing.
 */
export function parentOrigin(): string | undefined {
  const known = knownWindow(window.parent);
  if (known) return known.origin;
  const named = window.location.ancestorOrigins?.[0] ?? readUrl(document.referrer)?.origin;
  return named && mayEmbed(named) ? named : undefined;
}

const reported = new Set<string>();

function reportStranger(origin: string): void {
  if (reported.has(origin)) return;
  reported.add(origin);
  error_log(`${origin} embeds this page but is not in its list "ostrel-embedding-sites", so it gets no answer`);
}

/** Whether to listen to a message. The first one from a listed parent fixes the parent's origin for good. */
export function isTrusted({ source, origin }: Sender): boolean {
  if (source === window) return true;
  if (!source) return false;
  const known = knownWindow(source) ?? (presentFrames(), knownWindow(source));
  if (known) return known.origin === origin;
  if (isMainWindow() || source !== window.parent) return false;
  if (mayEmbed(origin)) {
    trustWindow(window.parent, origin);
    return true;
  }
  reportStranger(origin);
  return false;
}
