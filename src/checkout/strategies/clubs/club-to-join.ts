import { Injectable, computed, inject } from '@angular/core';
import { Product } from '../../../core/models/product';
import { VornNetService } from '../../../core/rest/vorn-net.service';
import { Club } from '../../../kit/sold/club';
import { latestLoad } from '../../../kit/state/latest-load';
import type { ClubLine } from '../../../lines';
import { pictureAddress } from '../../../product';
import { CheckoutVisit } from '../../framework/checkout-visit';
import { loadItem } from '../items/item-to-buy';

/** The club of this checkout. */
@Injectable()
export class ClubToJoin {
  private readonly vornNet = inject(VornNetService);
  private readonly visit = inject(CheckoutVisit);

  readonly id = this.visit.request.contextId();
  /** A chain's clubs belong to the chain, those for one product to the store that sells it. */
  readonly merchantId = this.visit.plannedOptionId
    ? this.visit.merchant().id
    : this.visit.merchant().merchantIdForContext('wine-club');

  private readonly planned = latestLoad<Product | undefined>();
  private readonly found = loadItem(async () => {
    const record = await this.vornNet.getWineClub(this.merchantId, this.id);
    return record?.id == null ? undefined : new Club(record);
  }, 'Wine club does not exist');

  readonly club = this.found.item;
  /** What comes again and again: the one product, where the club is for one. Its name is then that of the plan. */
  readonly shown = computed<ClubLine | undefined>(() => {
    const [club, product] = [this.club(), this.planned.value()];
    if (!club || !product) return club;
    const { name, price } = product;
    return {
      name,
      image: pictureAddress(product, 'large'),
      display_amount: price,
      cycle_friendly_name: club.cycle_friendly_name,
    };
  });
  /** A customer who gets one product by a plan can get others by the same. */
  readonly isMember = computed(() => Boolean(this.club()?.isSubscribed) && !this.visit.plannedOptionId);
  readonly isLoaded = this.found.isLoaded;
  readonly obstacle = this.found.obstacle;

  constructor() {
    const option = this.visit.plannedOptionId;
    if (option) void this.planned.run(() => this.findProduct(option));
  }

  private async findProduct(optionId: string): Promise<Product | undefined> {
    const { products } = await this.vornNet.products.merchantsSearch([this.merchantId], { option_ids: [optionId] });
    if (!products[0]) return undefined;
    const product = new Product(products[0].product);
    product.loadProductOption(optionId);
    return product;
  }
}
