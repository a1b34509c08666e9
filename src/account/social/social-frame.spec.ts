/*
 * Puts two SocialFrameComponent instances on one page and checks which window messages make the
 * first one call its succeeded callback. Messages are dispatched by hand on the window, so a case
 * can get one property wrong while the rest stays right. A last message, sent after the component
 * is removed, must leave the count at one.
 */
import { expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { show } from '../../core/testing';
import { SocialFrameComponent } from './social-frame.component';

const token = 'a-secret-token';
const success = { key: 'socialAuthSuccess', provider: 'google', token };

const frameOf = async (name: string) =>
  (await vi.waitFor(() => page.getByTitle(`Continue with ${name}`).element())) as HTMLIFrameElement;
/**
 * The defaults form a message that the component accepts. The overrides are spread last, so a case
 * replaces just the source or the origin.
 */
const post = (frame: HTMLIFrameElement, data: object, more: Partial<MessageEventInit> = {}) =>
  window.dispatchEvent(
    new MessageEvent('message', { data, source: frame.contentWindow, origin: window.location.origin, ...more }),
  );

it('believes only its own frame on the widget host, for the providers that it offers, and while it is shown', async () => {
  const succeeded = vi.fn();
  const google = show(SocialFrameComponent, { providers: ['google'], succeeded });
  show(SocialFrameComponent, { providers: ['facebook'] });
  const [frame, other] = [await frameOf('Google'), await frameOf('Facebook')];

  post(other, success);
  post(frame, success, { source: window });
  post(frame, success, { origin: 'https://elsewhere.example' });
  post(frame, { ...success, provider: 'facebook' });
  expect(succeeded).not.toHaveBeenCalled();

  post(frame, success);
  expect(succeeded.mock.calls).toEqual([[{ provider: 'google', token }]]);
  // Kept before the removal, because an iframe that has left the document has no contentWindow.
  const { contentWindow } = frame;
  google.remove();
  post(frame, success, { source: contentWindow });
  expect(succeeded).toHaveBeenCalledTimes(1);
});
