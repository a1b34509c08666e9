import { Injectable, inject } from '@angular/core';
import { ElementActionsService } from '../../kit/actions/element-actions.service';
import { Logger } from '../../shared/logger';
import { setProperty } from './element-properties';

export interface QzAction {
  readonly action?: string;
  readonly type?: string;
  readonly params?: unknown;
}

export interface QzProperty {
  readonly attribute: string;
  readonly value: unknown;
}

interface RenderRequest {
  readonly container: { readonly nativeElement: HTMLElement };
  /** After so many looks, a tenth of a second apart, the container is taken as it is. */
  readonly attemptLimit?: number;
}

const LOOK_AGAIN_MS = 100;

/** The bytes as UTF-8, and one by one when they are none. */
function decoded(base64: string): string {
  const text = atob(base64);
  try {
    return new TextDecoder('utf-8', { fatal: true }).decode(Uint8Array.from(text, (byte) => byte.charCodeAt(0)));
  } catch {
    return text;
  }
}

/** The record behind an attribute; whatever else it holds counts as unreadable. */
function recordIn<T extends object>(attribute: string): T {
  const value = JSON.parse(decoded(attribute)) as T | null;
  if (typeof value !== 'object' || !value) throw new TypeError(`No record: ${attribute}`);
  return value;
}

/**
 * Brings markup that the store wrote to life: its buttons and links may name actions of the system, and its elements
 * values that they are to get.
 */
@Injectable({ providedIn: 'root' })
export class ElementRendererService {
  readonly QZ_ACTION_ATTRIBUTE = 'qz-action-data';
  readonly QZ_ELEMENT_ATTRIBUTE = 'data-qz-attribute';

  private readonly actions = inject(ElementActionsService);
  private readonly listening = new WeakSet<Element>();

  /** Asked twice for the same container, it does no more than once. */
  render({ container, attemptLimit = 5 }: RenderRequest): void {
    const element = container.nativeElement;
    this.listen(element);
    let attempts = 0;
    const timer = setInterval(() => {
      attempts++;
      if (element.innerText === 'undefined' && attempts < attemptLimit) return;
      clearInterval(timer);
      this.setProperties(element);
    }, LOOK_AGAIN_MS);
  }

  /** One listener for whatever the container holds, now or later. */
  listen(container: Element): void {
    if (this.listening.has(container)) return;
    this.listening.add(container);
    container.addEventListener('click', (event) => {
      const actor = event.target instanceof Element && event.target.closest(`[${this.QZ_ACTION_ATTRIBUTE}]`);
      if (!actor || !container.contains(actor)) return;
      event.preventDefault();
      const { action, type, params } = this.decodeQzAction(actor.getAttribute(this.QZ_ACTION_ATTRIBUTE) ?? '');
      void this.actions.performAction(action ?? type ?? '', params);
    });
  }

  setProperties(container: Element): void {
    for (const element of container.querySelectorAll(`[${this.QZ_ELEMENT_ATTRIBUTE}]`)) {
      const property = this.decodeQzAttribute(element.getAttribute(this.QZ_ELEMENT_ATTRIBUTE) ?? '');
      if (property) void setProperty(element, property.attribute, property.value);
    }
  }

  decodeQzAction(text: string): QzAction {
    try {
      return recordIn<QzAction>(text);
    } catch (failure) {
      Logger.log('Failed to decode qzAction', failure);
      return { action: 'noAction', params: null };
    }
  }

  decodeQzAttribute(text: string): QzProperty | undefined {
    try {
      return recordIn<QzProperty>(text);
    } catch (failure) {
      Logger.log('Failed parsing the JSON from data-qz-attribute', failure);
      return undefined;
    }
  }
}
