import { screen } from '@testing-library/react-native';
import { renderScreen } from '@/app/testing';
import { enterEnvironment } from '@/env/testing';

test.each([
  ['vka_local', undefined, '$7.95'],
  ['vke_local', undefined, '7.95€'],
  ['vke_local', 'GBR', '£7.95'],
  ['vke_local', 'POL', '7.95zł'],
])('in %s with the loyalty zone %s, shipping costs %s', async (name, LoyaltyZoneCode, rate) => {
  enterEnvironment(name);
  await renderScreen('DeliveryMoreInfoScreen', { LoyaltyZoneCode });
  expect(screen.getByText(rate)).toBeVisible();
});
