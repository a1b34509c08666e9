import { randomBytes } from 'node:crypto';

/** Whom Google, Facebook or Apple know. Not everybody lets them tell an address. */
export interface SocialPerson {
  readonly name: string;
  readonly email?: string;
}

export const SOCIAL_PEOPLE: Readonly<Record<string, SocialPerson>> = {
  nora: { name: 'Nora Ashdown', email: 'nora@pellworth.example' },
  ada: { name: 'Ada Newcombe', email: 'ada@newcombe.example' },
  finn: { name: 'Finn Quill' },
};

interface SignedIn {
  readonly provider: string;
  /** The application that the provider signed him in for. */
  readonly client: string;
  readonly person: SocialPerson;
}

/** Tokens belong to the providers, whatever store the visitor is at. */
const given = new Map<string, SignedIn>();

export const giveSocialToken = (provider: string, client: string, personKey: string): string | undefined => {
  const person = Object.hasOwn(SOCIAL_PEOPLE, personKey) ? SOCIAL_PEOPLE[personKey] : undefined;
  if (!person) return undefined;
  const token = `${provider}-${randomBytes(18)
    .toString('hex')
    .replace(/\d/g, (digit) => 'ghijklmnop'[Number(digit)]!)}`;
  given.set(token, { provider, client, person });
  return token;
};

/** A token serves once, and only the provider and the application that it was made for. */
export const takeSocialToken = (token: string, provider: string, client: string): SocialPerson | undefined => {
  const signedIn = given.get(token);
  if (signedIn?.provider !== provider || signedIn.client !== client) return undefined;
  given.delete(token);
  return signedIn.person;
};
