import { callFrom, openMerchantPage, untilReady } from './merchant-page';
import { expect, test } from './store';

// Pages that a journey serves itself count as pages of the internet, and the sample store is on this machine.
test.use({ permissions: ['local-network-access'] });

test('an element whose id is a name of ours stands in nobody’s way', async ({ page, platform }) => {
  const names = ['VornNet', 'qzGlobalConfig', 'ostrelWidgetMakeQzRequestFlags', 'ostrelWidgetInit'];
  await openMerchantPage(page, platform, names.map((name) => `<a id="${name}"></a>`).join(''));
  await untilReady(page);
  expect(await callFrom(page, 'SDK_doJSON', { method: 'GET', url: 'web_data/3101.json' })).toMatchObject({ result: 0 });
});
