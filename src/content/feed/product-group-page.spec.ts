/*
 * Checks both sources of the group page in a browser: one test fetches by id, the other hands the
 * content over, and both use the same sample group with a single product.
 */
import { expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import '../../styles/elements.css';
import type { ContainerRecord } from '../../core/rest/answers';
import { openPage, recordRequests, sampleProduct, show, success } from '../../core/testing';
import { ProductGroupPageComponent } from './product-group-page.component';

const group: ContainerRecord = {
  type: 'vertical_list',
  params: { product_group: { id: 9, group_name: 'Peated' } },
  containers: [{ type: 'tiles', nodes: [{ type: 'product', params: { product: sampleProduct('Smoke'), width: 90 } }] }],
};

it('shows the products of a group four in a row, and names it in the title of the phone app', async () => {
  openPage({ isMobileApp: true });
  const setAppTitle = vi.fn();
  // Stands in for the phone app's shell, and has to be in place before the component fetches the
  // group and sets the title.
  window.ostrelWidget = { appServices: { setAppTitle } };
  const requests = recordRequests(() => success(group));
  const { element } = show(ProductGroupPageComponent, { groupId: 9 });
  element.style.width = '1048px';
  await expect.element(page.getByText('Smoke', { exact: true })).toBeVisible();
  // Four tiles of 250 take 1000 of the 1048 pixels and leave 48 for the three gaps between them,
  // 16 each.
  expect(element.querySelector<HTMLElement>('.qz-node')!.offsetWidth).toBe(250);
  expect(setAppTitle).toHaveBeenCalledExactlyOnceWith('Peated');
  expect(requests.filter(({ path }) => path.includes('product_group_categories/9'))).toHaveLength(1);
});

it('asks for nothing that the page has given it', async () => {
  openPage();
  const requests = recordRequests();
  // The id is given too, so a request would be possible; only the content, here as JSON text,
  // holds it back.
  show(ProductGroupPageComponent, { groupId: 9, container: JSON.stringify(group) });
  await expect.element(page.getByText('Smoke', { exact: true })).toBeVisible();
  expect(requests.filter(({ path }) => path.includes('product_group_categories'))).toEqual([]);
});
