/*
 * Checks where the app may go from the confirmation of an order, with NavigationGuard and
 * OutsideActions at work on a handful of registered screens. Each test starts on that screen.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { beforeEach, expect, it } from 'vitest';
import { openPage, recordRequests } from '../../core/testing';
import { States, screen } from '../../screens';
import { OutsideActions } from '../native/outside-actions';
import { NavigationGuard } from './navigation-guard';

@Component({ selector: 'qz-page', template: '' })
class PageComponent {}

const shown = () => TestBed.inject(States).current().name;

beforeEach(() => {
  openPage({ isMobileApp: true }, '#/confirmation');
  recordRequests();
  const states = TestBed.inject(States);
  const page = screen(() => Promise.resolve(PageComponent));
  // All names share one empty page, since only the name of the current state is checked.
  for (const name of ['core', 'core.views', 'confirmation', 'offline', 'orderHistory', 'singleEvent']) {
    states.register({ name, url: `/${name}`, params: { event_slug: null }, screen: page });
  }
  // The guard has to follow before the first move, so that it sees the app arrive at the
  // confirmation.
  TestBed.inject(NavigationGuard).follow();
  states.go('confirmation');
});

it('leads home from a placed order, and still says that the phone is offline', () => {
  TestBed.inject(States).go('orderHistory');
  expect(shown()).toBe('core.views');
  // The first move has left the confirmation, so the test returns there before it tries 'offline'.
  TestBed.inject(States).go('confirmation');
  TestBed.inject(States).go('offline');
  expect(shown()).toBe('offline');
});

it('shows what a tapped message names, though an order was just placed', () => {
  const outside = TestBed.inject(OutsideActions);
  // Until release is called, the action would only be kept waiting, as it names no store.
  outside.release();
  outside.openFromOutside({ action: 'openEvent', params: { event_slug: 'tasting-7' } });
  // openFromOutside goes to core.views first, as the guard would otherwise turn the event into the
  // way home. Nothing is awaited, so the event has to be open by the time the call returns.
  expect(shown()).toBe('singleEvent');
});
