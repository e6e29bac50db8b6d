import { screen } from '@testing-library/react-native';
import { renderScreen } from '@/app/testing';
import { environments, setEnvironment } from '@/env';

test.each([
  ['vka_local', undefined, '$7.95'],
  ['vke_local', undefined, '7.95€'],
  ['vke_local', 'GBR', '£7.95'],
  ['vke_local', 'POL', '7.95zł'],
])('shipping in %s for %s costs %s', async (name, LoyaltyZoneCode, rate) => {
  setEnvironment(environments[name] as (typeof environments)[string]);
  await renderScreen('DeliveryMoreInfoScreen', { LoyaltyZoneCode });
  expect(screen.getByText(rate)).toBeVisible();
});
