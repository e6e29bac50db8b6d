import { runtime } from '@/core/runtime';
import { User } from '@/core/user';
import { merakDataSource } from '..';
import { withCart } from '../cartTesting';
import { outcomeCase, testOutcomes } from '../outcomeTesting';
import { home as american, member, withBackEnd } from '../testing';

const { next, reset } = withBackEnd('merak_local');
const { forget } = withCart();
const { auth, cart, favorites, user } = merakDataSource;

const jeans = '10037000602830';
const home = {
  ...american,
  town: 'Bengaluru',
  postalCode: '560001',
  country: { isocode: 'IN' },
  region: { isocode: 'IN-KA' },
};

async function readBag() {
  const bag = await cart.fetchCart();
  if (bag) runtime.keepCart(bag);
  return bag;
}
const units = async () => (await readBag())?.entries.map(({ quantity }) => quantity);
const vouchers = async () => (await readBag())?.appliedVouchers.map(({ code }) => code);
const saved = async () => (await user.fetchSavedAddresses()).addresses;
const lines = async () => (await saved()).map(({ line1 }) => line1);
const wishes = async () => (await favorites.fetchWishlist()).data[0];
const like = async () => favorites.addFavorite({ wishlistId: (await wishes())?.id ?? '', productCode: jeans, Qty: 1 });

beforeEach(async () => {
  await reset();
  forget();
  await auth.login(member);
  User.setUser(await user.fetchUser());
  await readBag();
  await cart.addCartItem({ variantCode: jeans, quantity: 2 });
  await readBag();
});

testOutcomes(next, [
  outcomeCase('an address is added', {
    route: 'POST *addresses',
    run: () => user.addSavedAddress(home),
    read: lines,
  }),
  outcomeCase('an address is changed', {
    route: 'PATCH *addresses/*',
    prepare: async () => user.addSavedAddress(home),
    run: ({ id }) => user.updateSavedAddress({ ...home, id, line1: '1 Mill Road' }),
    read: lines,
  }),
  outcomeCase('an address gets another name', {
    route: 'PATCH *addresses/*',
    prepare: async () => user.addSavedAddress({ ...home, addressName: 'Home' }),
    run: ({ id }) => user.updateSavedAddress({ ...home, id, addressName: 'Office' }),
    read: async () => (await saved()).map(({ addressName }) => addressName),
  }),
  outcomeCase('an address is removed', {
    route: 'DELETE *addresses/*',
    prepare: async () => user.addSavedAddress(home),
    run: ({ id }) => user.removeSavedAddress({ id }),
    read: lines,
  }),
  outcomeCase('a phone number is saved', {
    route: 'PATCH *users/*',
    run: () => user.saveUser({ phoneNumber: '9876543210' }),
    read: async () => (await user.fetchUser()).phoneNumber,
  }),
  outcomeCase('a quantity is changed', {
    route: 'PATCH *entries/*',
    run: () => cart.changeCartItemQty({ cartIndex: 0, newQty: 3 }),
    read: units,
  }),
  outcomeCase('an entry is removed', {
    route: 'DELETE *entries/*',
    run: () => cart.removeCartItem({ cartIndex: 0 }),
    read: units,
  }),
  outcomeCase('a voucher is applied', {
    route: 'POST *vouchers',
    run: () => cart.addVoucher({ voucherId: 'SAVE10' }),
    read: vouchers,
  }),
  outcomeCase('a voucher is removed', {
    route: 'DELETE *vouchers/*',
    prepare: async () => {
      await cart.addVoucher({ voucherId: 'SAVE10' });
      return (await readBag())?.appliedVouchers[0]?.coupon_item_id ?? '';
    },
    run: (voucherId) => cart.removeVoucher({ voucherId }),
    read: vouchers,
  }),
  outcomeCase('the delivery and billing address is set', {
    route: 'POST *addresses/delivery',
    run: () => cart.setBillingAddress(home),
    read: async () => (await readBag())?.deliveryAddress?.line1,
  }),
  outcomeCase('a favourite is added', {
    route: 'POST *items',
    run: like,
    read: async () => (await wishes())?.entries?.length,
  }),
  outcomeCase('a favourite is removed', {
    route: 'DELETE *items/*',
    prepare: async () => {
      await like();
      const { id = '', entries = [] } = (await wishes()) ?? {};
      return { wishlistId: id, productWishlistId: entries.at(-1)?.id ?? '' };
    },
    run: (wish) => favorites.removeFavorite(wish),
    read: async () => (await wishes())?.entries?.length,
  }),
]);
