import { Injectable, inject, signal } from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import type { Identifier, ProductRecord } from '../../core/models/product';
import { sameId } from '../../core/models/same-id';
import { assetAddress } from '../../shared/assets';
import { sameData } from '../../shared/same-data';
import { Logger } from '../../shared/logger';
import { restPath } from '../../shared/rest-path';
import { type ConnectedOption, DEFAULT_CONNECTED_OPTION, connectedOptionsOf } from './connected-option';

interface OptionsFile {
  readonly options?: readonly ConnectedOption[] | null;
}

/** What the shopper sees of an option. Units are left out where all options share theirs. */
function sizeOf({ option_params }: ConnectedOption): unknown {
  const { unit: _, ...measures } = option_params.size ?? {};
  return { ...measures, vintage: String(option_params.vintage ?? '') };
}

/**
 * The sizes and vintages of a product that many stores carry, and which of them the shopper looks at. Who shows such a
 * product provides this service for itself.
 */
@Injectable()
export class ConnectedOptions {
  private readonly config = inject(ConfigManagerService);

  readonly productOptions = signal<readonly ConnectedOption[]>([]);
  readonly selectedOption = signal(DEFAULT_CONNECTED_OPTION);

  clear(): void {
    this.productOptions.set([]);
    this.selectedOption.set(DEFAULT_CONNECTED_OPTION);
  }

  /** Takes options that are known from elsewhere, as long as there are no others. */
  offer(options: readonly ConnectedOption[]): void {
    if (options.length && !this.productOptions().length) this.take(options);
  }

  /** Chooses one of the options, or what is offered in the same size and vintage as another one. */
  select(option: ConnectedOption): void {
    const options = this.productOptions();
    const twin = options.find((other) => sameData(sizeOf(other), sizeOf(option)));
    this.selectedOption.set(options.includes(option) ? option : (twin ?? option));
  }

  /** Takes the options that were prepared for the product, if there are any. */
  async handleProductOptions(productId: Identifier | undefined): Promise<void> {
    const options = (await this.pullFromProductOptionsBucket(productId))?.options;
    if (Array.isArray(options) && options.length) this.take(options);
  }

  /** Takes the options in which the product's first store sells it, and chooses the one that the page was opened for. */
  handleDefaultProductOption(product: ProductRecord, productId: Identifier | undefined): void {
    const options = connectedOptionsOf(product);
    const selected = options.find(({ product_id }) => product_id.some((id) => sameId(id, productId)));
    if (!selected) {
      Logger.warn(`No size or vintage belongs to the product ${productId}`);
      return;
    }
    this.productOptions.set(options);
    this.selectedOption.set(selected);
  }

  private take(options: readonly ConnectedOption[]): void {
    this.productOptions.set(options);
    this.selectedOption.set(options[0]!);
  }

  /** Most products have no such file. */
  private async pullFromProductOptionsBucket(productId: Identifier | undefined): Promise<OptionsFile | undefined> {
    try {
      const path = restPath`connected-product-options/${this.config.webId}/${productId}.json`;
      const answer = await fetch(assetAddress(path), { credentials: 'omit' });
      if (!answer.ok) throw new Error(`The file was answered with ${answer.status}`);
      return (await answer.json()) as OptionsFile;
    } catch (failure) {
      Logger.warn('There are no prepared options for the product', failure);
      return undefined;
    }
  }
}
