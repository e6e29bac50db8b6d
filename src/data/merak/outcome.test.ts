import { runtime } from '@/core/runtime';
import { User } from '@/core/user';
import { merakDataSource } from '..';
import { keepCartInMemory } from '../cartTesting';
import { createLostAnswerCase, testLostAnswers } from '../outcomeTesting';
import { home as american, member, withBackEnd } from '../testing';

const { next, reset } = withBackEnd('merak_local');
const { emptyCart } = keepCartInMemory();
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
  if (bag) runtime.setCart(bag);
  return bag;
}
const fetchQuantities = async () => (await readBag())?.entries.map(({ quantity }) => quantity);
const fetchVoucherCodes = async () => (await readBag())?.appliedVouchers.map(({ code }) => code);
const fetchSavedAddresses = async () => (await user.fetchSavedAddresses()).addresses;
const fetchAddressLines = async () => (await fetchSavedAddresses()).map(({ line1 }) => line1);
const fetchWishList = async () => (await favorites.fetchWishlist()).data[0];
const addFavourite = async () =>
  favorites.addFavorite({ wishlistId: (await fetchWishList())?.id ?? '', productCode: jeans, Qty: 1 });

beforeEach(async () => {
  await reset();
  emptyCart();
  await auth.login(member);
  User.setUser(await user.fetchUser());
  await readBag();
  await cart.addCartItem({ variantCode: jeans, quantity: 2 });
  await readBag();
});

testLostAnswers(next, [
  createLostAnswerCase('an address is added', {
    route: 'POST *addresses',
    run: () => user.addSavedAddress(home),
    read: fetchAddressLines,
  }),
  createLostAnswerCase('an address is changed', {
    route: 'PATCH *addresses/*',
    prepare: async () => user.addSavedAddress(home),
    run: ({ id }) => user.updateSavedAddress({ ...home, id, line1: '1 Mill Road' }),
    read: fetchAddressLines,
  }),
  createLostAnswerCase('an address gets another name', {
    route: 'PATCH *addresses/*',
    prepare: async () => user.addSavedAddress({ ...home, addressName: 'Home' }),
    run: ({ id }) => user.updateSavedAddress({ ...home, id, addressName: 'Office' }),
    read: async () => (await fetchSavedAddresses()).map(({ addressName }) => addressName),
  }),
  createLostAnswerCase('an address is removed', {
    route: 'DELETE *addresses/*',
    prepare: async () => user.addSavedAddress(home),
    run: ({ id }) => user.removeSavedAddress({ id }),
    read: fetchAddressLines,
  }),
  createLostAnswerCase('a phone number is saved', {
    route: 'PATCH *users/*',
    run: () => user.saveUser({ phoneNumber: '9876543210' }),
    read: async () => (await user.fetchUser()).phoneNumber,
  }),
  createLostAnswerCase('a quantity is changed', {
    route: 'PATCH *entries/*',
    run: () => cart.changeCartItemQty({ cartIndex: 0, newQty: 3 }),
    read: fetchQuantities,
  }),
  createLostAnswerCase('an entry is removed', {
    route: 'DELETE *entries/*',
    run: () => cart.removeCartItem({ cartIndex: 0 }),
    read: fetchQuantities,
  }),
  createLostAnswerCase('a voucher is applied', {
    route: 'POST *vouchers',
    run: () => cart.addVoucher({ voucherId: 'SAVE10' }),
    read: fetchVoucherCodes,
  }),
  createLostAnswerCase('a voucher is removed', {
    route: 'DELETE *vouchers/*',
    prepare: async () => {
      await cart.addVoucher({ voucherId: 'SAVE10' });
      return (await readBag())?.appliedVouchers[0]?.coupon_item_id ?? '';
    },
    run: (voucherId) => cart.removeVoucher({ voucherId }),
    read: fetchVoucherCodes,
  }),
  createLostAnswerCase('the delivery and billing address is set', {
    route: 'POST *addresses/delivery',
    run: () => cart.setBillingAddress(home),
    read: async () => (await readBag())?.deliveryAddress?.line1,
  }),
  createLostAnswerCase('a favourite is added', {
    route: 'POST *items',
    run: addFavourite,
    read: async () => (await fetchWishList())?.entries?.length,
  }),
  createLostAnswerCase('a favourite is removed', {
    route: 'DELETE *items/*',
    prepare: async () => {
      await addFavourite();
      const { id = '', entries = [] } = (await fetchWishList()) ?? {};
      return { wishlistId: id, productWishlistId: entries.at(-1)?.id ?? '' };
    },
    run: (wish) => favorites.removeFavorite(wish),
    read: async () => (await fetchWishList())?.entries?.length,
  }),
]);
