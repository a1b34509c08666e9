import { Injectable, inject } from '@angular/core';
import type { Identifier } from '../../core/models/product';
import { VornNetService } from '../../core/rest/vorn-net.service';

/** How the server would go on with what was typed. */
@Injectable({ providedIn: 'root' })
export class SearchAutoCompleteService {
  private readonly network = inject(VornNetService);
  private latest = '';

  /** Fails for an empty text, and when another one has been asked for meanwhile. */
  async suggestionFor(term: string, merchantId?: Identifier): Promise<string> {
    if (!term.trim()) throw new Error('term is empty!');
    this.latest = term;
    const { input, suggestion } = await this.network.searchAutocomplete(term, merchantId);
    if (input !== this.latest) throw new Error('Got another suggestion request already');
    return suggestion;
  }
}
