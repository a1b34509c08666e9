import { Injectable, signal } from '@angular/core';
import { register, runAll } from '../../core/state/callbacks';
import { plainData } from '../../shared/plain-data';

type WidgetParams = Readonly<Record<string, unknown>>;

/** What the merchant's page told this widget at its start. It outlives every screen. */
@Injectable({ providedIn: 'root' })
export class InitializationParamsService {
  private readonly params = signal<WidgetParams>({});
  private readonly listeners: (() => unknown)[] = [];

  /** Takes the place of all parameters before. The listeners have followed when it returns. */
  setParams(params: WidgetParams): void {
    this.params.set(plainData(params));
    runAll(this.listeners);
  }

  getParam<T = unknown>(name: string): T | undefined {
    return this.hasParam(name) ? (this.params()[name] as T) : undefined;
  }

  /** Also true for an empty value. */
  hasParam(name: string): boolean {
    return Object.hasOwn(this.params(), name);
  }

  /** Calls back whenever parameters have come, in the order of registration. */
  onSet(listener: () => unknown): () => void {
    return register(this.listeners, listener);
  }
}
