import { Injectable, signal } from '@angular/core';
import type { Identifier, Product } from '../../core/models/product';

/** Which size or vintage of a product the page shows. What else stands on it tells of the same one. */
@Injectable({ providedIn: 'root' })
export class ShownOptions {
  private readonly ids = signal<Readonly<Record<string, Identifier | undefined>>>({});

  of({ id, currentOptionId }: Product): Identifier | undefined {
    return this.ids()[String(id)] ?? currentOptionId;
  }

  show({ id, currentOptionId }: Product): void {
    this.ids.update((ids) => ({ ...ids, [String(id)]: currentOptionId }));
  }
}
