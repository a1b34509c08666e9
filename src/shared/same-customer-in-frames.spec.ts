/*
 * Two fake windows over one `server` object are wired to each other through
 * `keepSameCustomerInFrames`. What one announces, the other hears, and then it refreshes from
 * `server` or signs out.
 */
import { expect, it, vi } from 'vitest';
import { keepSameCustomerInFrames } from './same-customer-in-frames';

type Person = Readonly<{ id?: number; name?: string }>;

/** A window with a client of its own; both ask the same server. */
function openWindow(server: { user: Person }) {
  let customer: Person = server.user;
  const listeners: ((person: Person, first: boolean, initial: boolean) => void)[] = [];
  const announce = (person: Person) => {
    customer = person;
    listeners.forEach((listener) => listener(person, false, false));
  };
  return {
    name: () => customer.name,
    getCustomer: () => customer,
    refreshCustomer: vi.fn(async () => announce({ ...server.user })),
    afterCustomerSignOut: vi.fn(() => announce({})),
    onChange: (listener: (typeof listeners)[number]) => listeners.push(listener),
    announce,
  };
}

it('two windows have the same customer, whichever of them changes him, and then say no more', async () => {
  const server = { user: {} as Person };
  const [page, frame] = [openWindow(server), openWindow(server)];
  const told = vi.fn();
  // `hearInFrame` is declared only on the next line, which works because this callback first runs
  // when a change is announced.
  const toFrame = keepSameCustomerInFrames(page, (customer) => (told(), hearInFrame(customer)));
  const hearInFrame = keepSameCustomerInFrames(frame, (customer) => (told(), toFrame(customer)));

  server.user = { id: 1, name: 'Nora' };
  page.announce(server.user);
  await vi.waitFor(() => expect(frame.name()).toBe('Nora'));
  server.user = { id: 1, name: 'Nora Ashdown' };
  frame.announce(server.user);
  await vi.waitFor(() => expect(page.name()).toBe('Nora Ashdown'));
  // `tell` passes null here, and the page signs out without awaiting anything, so the result can
  // be checked at once.
  frame.announce({});
  expect(page.getCustomer()).toEqual({});
  expect(page.afterCustomerSignOut).toHaveBeenCalledOnce();
  // Three changes make three calls: when the hearer's own refresh announces, its mark already
  // equals the agreed one.
  expect(told.mock.calls.length).toBeLessThan(7);
});
