/*
 * Keeps one chat's state in signals and accepts a question only while none is loading. The
 * question joins the messages before the request goes out, and the answer brings back a context
 * that goes along with the next question. The controller in awaited marks the request whose result
 * still counts: clearing drops it, so a late answer changes nothing. The chat is stored after an
 * answer or a clearing, and restore reads it back.
 */
import { DestroyRef, Injectable, inject, signal } from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { ElementStorageService } from '../../kit/storage/element-storage.service';
import { Logger } from '../../shared/logger';
import { NEW_CHAT, type ZembyChatMessage, keptChat, textToKeep } from './chat-context';
import { DeliveringStores } from './delivering-stores';
import { generateAnswer } from './generation';

const CONTEXT = 'qz_ZembyBot_context_v2';
const SHORTEST_QUESTION = 4;

/** The conversation with the assistant. An answer belongs to the conversation in which it was asked for, or to none. */
@Injectable()
export class ZembyChat {
  private readonly config = inject(ConfigManagerService);
  private readonly storage = inject(ElementStorageService);
  private readonly stores = inject(DeliveringStores);
  private awaited?: AbortController;

  readonly context = signal(NEW_CHAT);
  readonly promptResponseError = signal(false);
  readonly promptLoadingText = signal<'Thinking' | 'Searching'>('Thinking');

  constructor() {
    inject(DestroyRef).onDestroy(() => this.awaited?.abort());
  }

  async restore(): Promise<void> {
    this.context.set(keptChat(await this.storage.fetch(CONTEXT)));
  }

  /** @returns false when the question can't be asked (now) */
  sendMessage(value: string): boolean {
    const isTooShort = value.length < SHORTEST_QUESTION;
    // The length counts every character: "Why" has 3 and is refused, "Why?" has 4 and passes.
    // processQuery sets isLoading before it first awaits, so a second call in the same tick is
    // refused too.
    if (isTooShort || this.context().isLoading) {
      Logger.error(isTooShort ? 'Message too short' : 'Response is on the way');
      return false;
    }
    this.add({ type: 'user', value, timestamp: new Date().toISOString() });
    void this.processQuery(value);
    return true;
  }

  /** Asks the last question once more. */
  askAgain(): void {
    // A failed question stays in the messages, so it is sent again without being added a second
    // time.
    const question = this.context().messages.findLast(({ type }) => type === 'user');
    if (question && !this.context().isLoading) void this.processQuery(question.value as string);
  }

  clearChat(): void {
    this.awaited?.abort();
    // Without this, the pending request would still match awaited, and its end would write into
    // the emptied chat.
    this.awaited = undefined;
    this.promptResponseError.set(false);
    this.context.set(NEW_CHAT);
    this.keep();
  }

  private async processQuery(query: string): Promise<void> {
    const control = new AbortController();
    this.awaited = control;
    this.context.update((chat) => ({ ...chat, isLoading: true }));
    this.promptResponseError.set(false);
    this.promptLoadingText.set('Thinking');
    const timer = setInterval(() => {
      // One chance in four each second, so the text changes about every four seconds on average.
      if (Math.random() > 0.75) {
        this.promptLoadingText.update((text) => (text === 'Thinking' ? 'Searching' : 'Thinking'));
      }
    }, 1000);
    try {
      const { container, previous_context: context } = await generateAnswer(
        {
          merchant_id: this.config.currentMerchant?.id,
          merchant_ids: this.stores.availableMerchants().map(({ merchant }) => merchant.id),
          query,
          previous_context: this.context().previousContext,
        },
        control,
      );
      if (this.awaited !== control) return;
      this.add({ type: 'ai', value: container, timestamp: JSON.stringify(new Date()) });
      const previousContext = Array.isArray(context) ? (context as unknown[]) : [];
      this.context.update((chat) => ({ ...chat, isLoading: false, previousContext }));
      this.keep();
    } catch (failure) {
      if (this.awaited !== control) return;
      Logger.error('The assistant did not answer', failure);
      this.promptResponseError.set(true);
      this.context.update((chat) => ({ ...chat, isLoading: false }));
    } finally {
      // Runs on the early returns as well, so no timer outlives its request.
      clearInterval(timer);
    }
  }

  private add(message: ZembyChatMessage): void {
    this.context.update((chat) => ({ ...chat, messages: [...chat.messages, message] }));
  }

  private keep(): void {
    this.storage.store(CONTEXT, textToKeep(this.context()));
  }
}
