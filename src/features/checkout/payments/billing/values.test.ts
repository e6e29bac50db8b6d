import merge from 'lodash/merge';
import { openStore } from '@/store';
import { readCheckout } from '../../model/checkout';
import { firstBilling } from './values';

const home = { id: '1', firstName: 'Ella', line1: '18 Larch Road' };

test.each([
  ['her father, who lives there too', { ...home, id: undefined, firstName: 'John' }, false],
  ['herself', home, true],
])('the bill for what is sent to Ella goes to %s', (_who, known, isSame) => {
  const checkout = readCheckout(merge({}, openStore().getState(), { cart: { data: { deliveryAddress: home } } }));
  expect(firstBilling(checkout, known).billingSameAsShipping).toBe(isSame);
});
