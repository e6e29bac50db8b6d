import { credentialStore } from '@/core/credentialStore';
import { vellsDataSource } from '..';
import { keepCartInMemory } from '../cartTesting';
import { member, withBackEnd } from '../testing';

const { log } = withBackEnd('merak_local');
keepCartInMemory();

test('India’s cart URLs contain the customer id, and a missing cart is created', async () => {
  const { auth, cart } = vellsDataSource;
  const { customerId = '' } = await auth.login(member);
  await credentialStore.setCustomerId(customerId);
  await credentialStore.setLoginEmail(member.username);

  const opened = await cart.fetchCart();
  expect(await cart.fetchDeliveryModes()).toHaveProperty('deliveryModes');
  await cart.addVoucher({ voucherId: 'NONSENSE' }).catch(() => {});

  const owner = `/omni-ecom-mobile-exp-api/v1/VellIN/users/${customerId}/carts`;
  expect((await log('/carts')).map(({ method, path }) => `${method} ${path}`)).toEqual([
    `GET ${owner}/current`,
    `POST ${owner}`,
    `GET ${owner}/current`,
    `GET ${owner}/${opened?.guid}/deliverymodes`,
    `POST ${owner.replace(customerId, member.username)}/${opened?.guid}/vouchers`,
  ]);
});
