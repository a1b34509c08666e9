import { TestBed } from '@angular/core/testing';
import { afterEach, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import type { SortChoice } from './filter-records';
import { FilterTitlesComponent } from './filter-titles.component';
import { SortBySectionComponent } from './sort-by-section.component';

const address = window.location.href;
afterEach(() => {
  vi.restoreAllMocks();
  history.replaceState(null, '', address);
});

it('opens a list of orders, each a link that keeps the rest of the address, and closes it by a click elsewhere', async () => {
  history.replaceState(null, '', '?qz-query=red%20wine&order=name%20asc');
  TestBed.createComponent(SortBySectionComponent);
  const button = page.getByRole('button', { name: 'Sort options' });
  await expect.element(button).toHaveTextContent('Name: A to Z');
  await button.click();
  const cheapest = page.getByRole('link', { name: 'Price: Low to High' });
  await expect.element(cheapest).toBeVisible();
  expect(new URL((cheapest.element() as HTMLAnchorElement).href).search).toBe('?qz-query=red+wine&order=price+asc');

  const elsewhere = document.body.appendChild(document.createElement('button'));
  elsewhere.onclick = (event) => event.stopPropagation();
  elsewhere.click();
  elsewhere.remove();
  await expect.element(cheapest).not.toBeInTheDocument();
});

it('hands the order to the phone app, which keeps it for the next view', async () => {
  vi.spyOn(TestBed.inject(ConfigManagerService), 'isMobileApp', 'get').mockReturnValue(true);
  const chosen: SortChoice[] = [];
  const first = TestBed.createComponent(FilterTitlesComponent);
  first.componentInstance.notifyFilterSelected.subscribe((choice) => chosen.push(choice));
  await page.getByLabelText('Name: A to Z').click();
  await page.getByLabelText('Trending').click();
  await expect.element(page.getByLabelText('Name: A to Z')).not.toBeChecked();
  first.destroy();

  TestBed.createComponent(FilterTitlesComponent);
  await expect.element(page.getByLabelText('Trending')).toBeChecked();
  expect(chosen.map(({ query, active }) => [query.order, active])).toEqual([
    ['name asc', true],
    ['', true],
  ]);
});
