import { Injectable } from '@angular/core';
import type { Identifier } from '../../core/models/product';

/** What came of an order. */
export interface OrderAnswer {
  /** Nothing while it is unknown whether there is one. */
  readonly orderId?: Identifier;
  /** As what it was sent: on the page there may be another purchase by now. */
  readonly sent?: object;
}

interface OrderUnderWay {
  readonly answer: Promise<OrderAnswer>;
  /** Whoever has asked last deals with the answer. */
  receiver?: object;
}

/** The page's orders without an answer, by their purchase. A checkout may be left meanwhile, and opened again. */
@Injectable({ providedIn: 'root' })
export class OrdersUnderWay {
  private readonly orders = new Map<string, OrderUnderWay>();

  has(purchase: string): boolean {
    return this.orders.has(purchase);
  }

  /** Carries out the first request of a purchase alone. Its answer goes to the latest receiver, and nothing to others. */
  async once(
    purchase: string,
    receiver: object,
    request: () => Promise<OrderAnswer>,
  ): Promise<OrderAnswer | undefined> {
    const order: OrderUnderWay = this.orders.get(purchase) ?? {
      answer: request().finally(() => this.orders.delete(purchase)),
    };
    this.orders.set(purchase, order);
    order.receiver = receiver;
    try {
      const answer = await order.answer;
      return order.receiver === receiver ? answer : undefined;
    } catch (failure) {
      if (order.receiver === receiver) throw failure;
      return undefined;
    }
  }
}
