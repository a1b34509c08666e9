import type { ContainerRecord } from '../../core/rest/answers';
import { showsAnswer } from '../../content';
import { readRecord } from '../../kit/state/record-input';

/** A question as it was typed, or the content that answers it. */
export type ZembyChatMessage = { readonly timestamp: string } & (
  { readonly type: 'user'; readonly value: string } | { readonly type: 'ai'; readonly value: ContainerRecord }
);

export interface ZembyChatContext {
  readonly messages: readonly ZembyChatMessage[];
  /** An answer is on its way. */
  readonly isLoading: boolean;
  /** What the last answer wants to be told with the next question. */
  readonly previousContext: readonly unknown[];
}

export const NEW_CHAT: ZembyChatContext = { messages: [], isLoading: false, previousContext: [] };

/** An answer takes up to 60 kB, and carts and logins share the storage of the site. */
const MOST_KEPT = 20;
/** Then prices may have changed. */
const KEPT_MS = 24 * 60 * 60 * 1000;

export const textToKeep = (chat: ZembyChatContext): string =>
  JSON.stringify({ ...chat, messages: chat.messages.slice(-MOST_KEPT) });

function isUsable(message: Partial<ZembyChatMessage> | null | undefined): boolean {
  // The time of an answer is JSON by itself.
  const time = Date.parse(String(message?.timestamp).replaceAll('"', ''));
  if (!(Date.now() - time < KEPT_MS)) return false;
  return message?.type === 'user' ? typeof message.value === 'string' : showsAnswer(message?.value);
}

/** A conversation as it was kept, without what is old or can't be shown. */
export function keptChat(text: string | undefined): ZembyChatContext {
  const kept = readRecord<Partial<ZembyChatContext>>(text)?.record;
  const messages = Array.isArray(kept?.messages) ? (kept.messages as ZembyChatMessage[]).filter(isUsable) : [];
  if (!messages.length) return NEW_CHAT;
  const { previousContext } = kept!;
  return { messages, isLoading: false, previousContext: Array.isArray(previousContext) ? previousContext : [] };
}
