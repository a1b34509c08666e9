import type { Injector } from '@angular/core';
import { callRemote, registerRemote } from '../../../shared/remote-functions';
import { localStore } from '../../../shared/storage';
import { CustomerDetails } from '../../customer/customer-details';
import { isRefusal } from '../../rest/request-outcome';
import { RequestRoad } from '../../rest/request-road';

/**
 * What becomes of a visitor's carts. An order may take them away as soon as it is sent: without an answer nobody knows. A
 * sign-in has them in his account once it has succeeded, which the page may not know yet.
 */
export type Spending = 'begun' | 'ordered' | 'refused' | 'signedIn';

interface NotedSpending {
  readonly stage: Spending;
  readonly at: number;
}

const KEY = 'qz_cartsBeingSpent';
const REMOTE = 'Cart_beingSpent';
/** By then a request has its answer, or it is lost. */
const LONGEST_MS = 150_000;

export const forgetSpending = (): void => localStore.remove(KEY);

export function noteSpending(stage: Spending): void {
  if (stage === 'refused') forgetSpending();
  else localStore.setJson(KEY, { stage, at: Date.now() } satisfies NotedSpending);
}

export const wasSpending = (): boolean => localStore.get(KEY) !== null;

/** Whether carts that were told at that time may hold what is gone by now, or what is in an account. */
export function mayBeSpent(toldAt: number): boolean {
  const latest = localStore.getJson<NotedSpending>(KEY);
  if (!latest || Date.now() - latest.at > LONGEST_MS) return false;
  return latest.stage !== 'ordered' || toldAt < latest.at;
}

/** Tells at once what becomes of the carts, since the shopper may leave the page before they change. */
export function followSpending(injector: Injector, tell: (stage: Spending) => void): void {
  injector.get(CustomerDetails).onSignedIn = () => tell('signedIn');
  injector.get(RequestRoad).onOrder = (answer) => {
    tell('begun');
    answer.then(
      () => tell('ordered'),
      // A text may also come from a server that has failed.
      (failure: unknown) => typeof failure !== 'string' && isRefusal(failure) && tell('refused'),
    );
  };
}

/** The page around a frame keeps the carts of both. */
export const tellPage = (stage: Spending): void => void callRemote(REMOTE, stage).catch(() => undefined);

export const hearFrames = (hear: (stage: Spending) => void): void => registerRemote(REMOTE, hear);
