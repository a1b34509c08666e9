import { callRemote, registerRemote } from '../../../shared/remote-functions';
import { localStore } from '../../../shared/storage';
import { isEnvelope } from '../../rest/request-outcome';
import type { RequestRoad } from '../../rest/request-road';

/** What becomes of carts when something is sent that takes them away. Without an answer nobody knows. */
type Spending = 'begun' | 'ordered' | 'refused';

interface NotedSpending {
  readonly stage: Spending;
  readonly at: number;
}

const KEY = 'qz_cartsBeingSpent';
const REMOTE = 'Cart_beingSpent';
/** An order, and a sign-in, with which a visitor's carts go into his account. */
const SPENDS = /^transactions$|(sign_in|sign_up|signup|password\/verify)\.json$/;
/** By then a request has its answer, or it is lost. */
const LONGEST_MS = 150_000;

export const forgetSpending = (): void => localStore.remove(KEY);

export function noteSpending(stage: Spending): void {
  if (stage === 'refused') forgetSpending();
  else localStore.setJson(KEY, { stage, at: Date.now() } satisfies NotedSpending);
}

export const wasSpending = (): boolean => localStore.get(KEY) !== null;

/** Whether carts that were told at that time may hold what is gone by now. */
export function mayBeSpent(toldAt: number): boolean {
  const latest = localStore.getJson<NotedSpending>(KEY);
  if (!latest || Date.now() - latest.at > LONGEST_MS) return false;
  return latest.stage === 'begun' || toldAt < latest.at;
}

/** The page around a frame keeps carts too. It has to know at once, since the shopper may leave before they change. */
export function tellOfSpending(road: RequestRoad): void {
  const tell = (stage: Spending) => {
    noteSpending(stage);
    if (window.parent !== window) void callRemote(REMOTE, stage).catch(() => undefined);
  };
  road.aroundPost = async (path, send) => {
    if (!SPENDS.test(path)) return send();
    tell('begun');
    const answer = await send();
    if (isEnvelope(answer) && answer.result !== 0) tell('refused');
    else if (path === 'transactions') tell('ordered');
    return answer;
  };
}

export const hearOfSpending = (onOrder: () => void): void =>
  registerRemote(REMOTE, (stage: Spending) => {
    noteSpending(stage);
    if (stage === 'ordered') onOrder();
  });
