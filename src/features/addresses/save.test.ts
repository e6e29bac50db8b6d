import { vellsDataSource } from '@/data';
import { home, member } from '@/data/testing';
import { tr } from '@/i18n';
import { actionCreators, vkaFlows } from '@/store';
import { withStore } from '@/store/testing';
import { save } from './save';

const { dispatch, getState, next, reset } = withStore();

const hill = { ...home, line1: '12 Hill Road' };

beforeEach(async () => {
  await reset();
  actionCreators.cart.init(dispatch);
  await vellsDataSource.auth.login(member);
  await vkaFlows.addresses.fetchSavedAddresses(dispatch);
});

test('who saves an equal address on purpose keeps both', async () => {
  await save(dispatch, hill, undefined, true);
  await save(dispatch, hill, undefined, true);
  const { addresses } = await vellsDataSource.user.fetchSavedAddresses();
  expect(addresses.filter(({ line1 }) => line1 === hill.line1)).toHaveLength(2);
});

test('an address that another phone has removed is saved anew when it is corrected, and that is said', async () => {
  const [first] = getState().addresses.data.addresses ?? [];
  if (!first) throw new Error('The member has an address');
  await vellsDataSource.user.removeSavedAddress(first);
  const { saved, text } = await save(dispatch, { ...first, line1: hill.line1 }, first, false);
  expect(tr.string(text)).toBe('This address had been removed, so it was saved as a new one.');
  expect(getState().addresses.data.addresses).toContainEqual(
    expect.objectContaining({ id: saved.address.id, line1: hill.line1 }),
  );
});

test('an address that the shop refuses to change is not added', async () => {
  const [first] = getState().addresses.data.addresses ?? [];
  await next({ route: 'PATCH */addresses/*', status: 400, body: { errors: [{ type: 'ValidationError' }] } });
  await expect(save(dispatch, { ...first, line1: hill.line1 }, first, false)).rejects.toThrow();
  expect((await vellsDataSource.user.fetchSavedAddresses()).addresses).toHaveLength(2);
});
