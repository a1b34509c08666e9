import { ignoreAssignments } from './derived-members';
import { isEGiftCard } from './gift-card';
import { limitBelowStock, mostInOrder } from './order-limit';
import { ProductCore } from './product-core';
import type { ProductRecord, StockUnit, UnitOfMeasure } from './product-record';
import { unitName } from './unit-name';

const sizeOf = (unit: StockUnit | undefined): number => unit?.num_of_base_units || 1;

/** How much of a product there is, how much one may buy, and in what units it is counted. */
export class ProductUnits extends ProductCore {
  static {
    ignoreAssignments(this.prototype);
  }

  // Getters, since lists and rows pass these three on by themselves.

  /** The quantity in stock units when it comes to whole ones, and otherwise as it is. */
  get convertQuantityToStockUnitsIfNeeded() {
    return (quantity: number, unit?: StockUnit): number =>
      this.shouldConvertQuantityToStockUnits(quantity, unit)
        ? this.convertQuantityToStockUnits(quantity, unit)
        : quantity;
  }

  get convertQuantityToStockUnits() {
    return (quantity: number, unit = this.stockUnit): number => quantity / sizeOf(unit);
  }

  get quantityFromStockUnits() {
    return (count: number): number => count * sizeOf(this.stockUnit);
  }

  get stockUnit(): StockUnit | undefined {
    return this.stock_unit ?? this.option?.stock_unit;
  }

  /** Whether it is counted in single bottles. Twelve of them are a case, whichever way they came into the cart. */
  get isBottle(): boolean {
    return this.finalUnitForQty?.unit_name?.toLowerCase() === 'bottle';
  }

  get fromStorage(): boolean {
    return this.stored_item_action === 'release_from_storage';
  }

  get toStorage(): boolean {
    return this.stored_item_action === 'put_in_storage';
  }

  get maxPurchaseQuantity(): number | undefined {
    const stock = this.option?.quantity;
    return this.fromStorage ? stock : (this.option?.max_purchase_quantity ?? stock);
  }

  /** What there is of it, or less where the store limits an order. */
  get mostInOrder(): number {
    return mostInOrder(this.option);
  }

  /** Says so where it is less. */
  get limitText(): string {
    const limit = limitBelowStock(this.option);
    return limit ? `Up to ${limit} in each order` : '';
  }

  canAddToCart(): boolean {
    const canBeHad = Boolean(this.option) && (this.maxPurchaseQuantity ?? 0) > 0;
    return canBeHad && !this.hasMoreThanOneOption && !isEGiftCard(this as ProductRecord);
  }

  shouldCallForAvailability(): boolean {
    return this.maxPurchaseQuantity === 0;
  }

  allMerchantsAllOptionsOutOfStock(): boolean | undefined {
    return this.merchants?.every(({ product_options }) =>
      (product_options ?? []).every((option) => option.quantity === 0 && option.max_purchase_quantity !== 0),
    );
  }

  /** From the smallest to the largest. The option's own list gets that order too: rows of options read it directly. */
  get unitsOfMeasure(): readonly UnitOfMeasure[] {
    const units = this.option?.units_of_measure ?? [];
    const inOrder = units.every((unit, place) => place === 0 || sizeOf(units[place - 1]) <= sizeOf(unit));
    return inOrder ? units : (units as UnitOfMeasure[]).sort((one, other) => sizeOf(one) - sizeOf(other));
  }

  get smallestUnitOfMeasureQuantity(): number {
    const unit = this.unitsOfMeasure[0];
    return sizeOf(unit) * (unit?.quantity ?? 1);
  }

  get largestUnitOfMeasureQuantity(): number {
    const unit = this.unitsOfMeasure.at(-1);
    return sizeOf(unit) * (unit?.quantity ?? 1);
  }

  /** The largest unit that the quantity comes out even in. */
  findRelevantUom(quantity: number | undefined): UnitOfMeasure | undefined {
    if (!quantity) return undefined;
    return this.unitsOfMeasure.findLast((unit) => sizeOf(unit) <= quantity && quantity % sizeOf(unit) === 0);
  }

  get finalUnitForQty(): StockUnit | undefined {
    return this.findRelevantUom(this.quantity) ?? this.stockUnit;
  }

  get hasUom(): boolean {
    return Boolean(this.finalUnitForQty);
  }

  unitNameForQuantity(count: number): string {
    return unitName(this.finalUnitForQty, count);
  }

  quantityInUom(unit: StockUnit | undefined, quantity: number | undefined): number {
    return Math.floor((quantity ?? 0) / sizeOf(unit));
  }

  quantityFromUom(unit: StockUnit | undefined, count: number): number {
    return sizeOf(unit) * count;
  }

  shouldConvertQuantityToStockUnits(quantity: number, unit: StockUnit | undefined = this.stockUnit): boolean {
    return Boolean(unit) && quantity % sizeOf(unit) === 0;
  }

  /** So much of it in the unit in which the shopper counts what he wants: "50 Cases" where he asks for 60. */
  stockInWords(quantity: number, wanted: number): string {
    const unit = this.findRelevantUom(wanted) ?? this.stockUnit;
    const count = this.quantityInUom(unit, quantity);
    if (sizeOf(unit) === 1 || !count) return String(quantity);
    return `${count} ${unitName(unit, count)}`.trim();
  }

  get quantityInStockUnits(): number | undefined {
    return this.stockUnit && this.quantity != null ? Math.round(this.quantity / sizeOf(this.stockUnit)) : this.quantity;
  }

  get quantityInUomForCurrentQty(): number {
    return this.quantityInUom(this.finalUnitForQty, this.quantity);
  }

  get maxPurchaseQuantityInUom(): number {
    const most = this.maxPurchaseQuantity;
    return this.quantityInUom(this.findRelevantUom(most) ?? this.stockUnit, most);
  }
}
