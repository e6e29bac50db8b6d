import merge from 'lodash/merge';
import { createReduxStore } from '@/store';
import { readCheckout } from '../../model/checkout';
import { getInitialBillingValues } from './values';

const home = { id: '1', firstName: 'Ella', line1: '18 Larch Road' };

test.each([
  ['another person in the same house', { ...home, id: undefined, firstName: 'John' }, false],
  ['the same person', home, true],
])(
  'the form uses the ID to find out whether the billing address of %s is the delivery address',
  (_who, knownAddress, isSame) => {
    const checkout = readCheckout(
      merge({}, createReduxStore().getState(), { cart: { data: { deliveryAddress: home } } }),
    );
    expect(getInitialBillingValues(checkout, knownAddress).billingSameAsShipping).toBe(isSame);
  },
);
