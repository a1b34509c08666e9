import type { CartAction } from '../models/cart-record';
import { feesOf } from '../models/chosen-modifiers';
import type { EveryChoice, ProductModifier, ProductRecord } from '../models/product';
import { type Answer, type SentRequest, refusal, recordRequests, success } from './request-recorder';

interface SentUpdate {
  readonly actions: readonly CartAction[];
  readonly cart_content: Readonly<Record<string, SentLine>>;
  readonly cart_id: string | number;
  readonly cart_type: string;
  readonly merchant_id: string | number;
}

interface SentLine {
  readonly option_id: string | number;
  readonly quantity: number;
  readonly stock_unit?: ProductRecord['stock_unit'];
  readonly product_modifiers: Readonly<Record<string, object>>;
}

interface KeptCart {
  readonly id: number;
  readonly lines: readonly SentLine[];
}

/** So often the page gets to work off what it has before it counts as calm. */
const QUIET_TURNS = 10;

/**
 * For tests: a server that keeps carts as the platform does. It takes the sent lines in place of a cart's own, closes an
 * empty cart, and answers with all open ones.
 */
export class SampleCartServer {
  readonly carts = new Map<string, KeptCart>();
  readonly updates: SentUpdate[] = [];
  /** The customer who is signed in; nobody by default. */
  customer: object | undefined;
  /** Why a cart request is refused; the empty text takes it. */
  objection: (update?: SentUpdate) => string = () => '';

  /** What gets lost of the next update: the update itself, or its answer. */
  loses?: 'update' | 'answer';
  refuseLists = false;

  /** What other calls are answered with, by their paths; success without data where nothing is said. */
  readonly answers: Record<string, (request: SentRequest) => Answer | Promise<Answer>> = {};

  /** Whether the page works on a change of its carts. Between its requests it may read, or load what it needs. */
  isPageBusy = () => false;

  private lastId = 900;
  /** Requests without an answer, and those among them whose answers are held back. */
  private open = 0;
  private waiting = 0;
  private held: (() => void)[] | undefined;

  readonly requests;

  constructor(private readonly products: readonly ProductRecord[]) {
    this.requests = recordRequests(async (request) => {
      this.open++;
      try {
        return await this.answer(request);
      } finally {
        this.open--;
      }
    });
  }

  /** From now on answers wait; what comes back lets the one at the given place go, as soon as it is asked for. */
  hold(): (place: number) => Promise<void> {
    const held: (() => void)[] = (this.held = []);
    return async (place) => {
      while (!held[place]) await new Promise((resolve) => setTimeout(resolve, 5));
      held[place]();
      await this.calm();
    };
  }

  /** Waits until all is answered, but for what is held back, and the page asks for nothing more. */
  async calm(): Promise<void> {
    for (let quiet = 0, asked = 0; quiet < QUIET_TURNS; quiet++) {
      if (asked !== this.requests.length || this.open > this.waiting || (!this.waiting && this.isPageBusy())) quiet = 0;
      asked = this.requests.length;
      await new Promise((resolve) => setTimeout(resolve, 4));
    }
  }

  goOn(): void {
    this.held?.forEach((release) => release());
    this.held = undefined;
  }

  quantities(cart: string): Record<string, number> {
    const lines = this.carts.get(cart)?.lines ?? [];
    return Object.fromEntries(lines.map(({ option_id, quantity }) => [String(option_id), quantity]));
  }

  private async answer(request: SentRequest): Promise<Answer> {
    const { path, body } = request;
    if (path.endsWith('users/customer/current.json')) return this.customer ? success(this.customer) : refusal('Nobody');
    if (path.endsWith('users/customer/full_info.json')) {
      return success({ customer_user: { customer_info: this.customer } });
    }
    if (path.includes('/product_list/') && this.refuseLists) return refusal('No such list');
    if (!path.includes('/carts/')) return this.answers[path]?.(request) ?? success({});
    const update = body as unknown as SentUpdate | undefined;
    const lost = update && this.loses;
    if (lost) this.loses = undefined;
    if (lost === 'update') throw new TypeError('The line is cut.');
    const objection = this.objection(update);
    const answer = objection ? refusal(objection) : success(this.handle(update));
    if (lost) return new Response('<h1>Bad gateway</h1>', { status: 502 });
    if (this.held) {
      this.waiting++;
      await new Promise<void>((resolve) => this.held!.push(resolve));
      this.waiting--;
    }
    return answer;
  }

  private handle(update: SentUpdate | undefined): unknown[] {
    if (update) {
      this.updates.push(update);
      const lines = Object.values(update.cart_content);
      const id = this.carts.get(update.cart_type)?.id ?? ++this.lastId;
      if (lines.length) this.carts.set(update.cart_type, { id, lines });
      else this.carts.delete(update.cart_type);
    }
    return Array.from(this.carts, ([cart_type, { id, lines }]) => ({
      id,
      cart_type,
      items: lines.map((line) => this.itemFor(line)),
      estimated_subtotal: 1,
      cart_friendly_type: `Store ${cart_type}`,
      payment_receiver: { id: cart_type, type: 'merchant', node_id: cart_type.split('-')[0] },
    }));
  }

  private itemFor({ option_id, quantity, stock_unit, product_modifiers }: SentLine) {
    for (const product of this.products) {
      const options = (product.merchants ?? []).flatMap(({ product_options }) => product_options ?? []);
      const option = options.find((offered) => String(offered.option_id) === String(option_id));
      if (!option) continue;
      return {
        product: structuredClone(product),
        option_id,
        quantity,
        stock_unit: stock_unit ?? option.stock_unit ?? null,
        estimated_price: (option.price ?? 0) + feesOf(Object.values(product_modifiers) as ProductModifier[]),
        // The platform returns them with its own keys, in its own order and with texts for the fees.
        product_modifiers: Object.entries(product_modifiers).map(([id, modifier]) => ({ ...modifier, key: `${id}_m` })),
      } satisfies EveryChoice<'stored_item_action'>;
    }
    throw new Error(`No product has the option ${option_id}`);
  }
}
