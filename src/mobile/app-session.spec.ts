import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { recordRequests } from '../core/testing';
import { AppSession } from './app-session';

it('drops what the phone holds of a session when it ends, and keeps by what the phone itself is known', () => {
  recordRequests();
  const kept = ['_VornNet_session', '_VornNet_uuid', 'user_id', 'remember_token'];
  for (const name of kept) localStorage.setItem(name, 'a');
  TestBed.inject(AppSession).afterSignOut();
  expect(kept.filter((name) => localStorage.getItem(name))).toEqual(['_VornNet_uuid']);
});
