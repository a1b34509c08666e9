/*
 * Feeds `recordFrom` good, unreadable and empty texts through a signal, and checks the record as
 * well as the warning.
 */
import { signal } from '@angular/core';
import { expect, it, vi } from 'vitest';
import { recordFrom } from './record-input';

it('says in the console which attribute holds no record, and keeps the one before', async () => {
  const warn = vi.spyOn(console, 'warn').mockReturnValue(undefined);
  const given = signal<object | string | null>('{"id": 7}');
  const record = recordFrom(given);
  expect(record()).toEqual({ id: 7 });
  // The first text fails to parse; the second parses, but to a number.
  for (const text of ['[object Object]', '6111']) {
    // The warning names the element by searching the document for this very text.
    document.body.innerHTML = `<qz-elements.card qz-element event="${text}"></qz-elements.card>`;
    given.set(text);
    expect(record()).toEqual({ id: 7 });
    await vi.waitFor(() =>
      expect(warn.mock.lastCall?.join()).toContain(`its event is no record as JSON text, but "${text}"`),
    );
    expect(warn.mock.lastCall?.join()).toContain('qz-elements.card');
  }
  // Empty text is readable and means no record, so it clears the old one without a warning.
  given.set('');
  expect(record()).toBeUndefined();
  expect(warn).toHaveBeenCalledTimes(2);
  document.body.replaceChildren();
});
