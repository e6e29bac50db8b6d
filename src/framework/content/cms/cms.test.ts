import { position } from '@/platform/geofencing';
import { ContentManagementSystem } from './ContentManagementSystem';
import { CoreContentManagementSystemProvider } from './CoreContentManagementSystemProvider';
import { ContentManagementSystemEnvironment as Environment } from './provider';
import { currentInstances } from './schedule';

afterEach(() => jest.restoreAllMocks());

const a = { name: 'A' };
const b = { name: 'B', overwrite: true, campaign: 'X' };
const c = { name: 'C', campaign: 'Y' };
const d = { name: 'D', campaign: 'X' };
const past = { name: 'past', endDate: '2020-01-01' };
const future = { name: 'future', startDate: '2999-01-01' };
const unreadable = { name: 'unreadable', startDate: 'soon' };

test.each([
  ['everything without a campaign that overwrites', [a, c, d], 'A C D'],
  ['only what belongs to the campaign that does', [a, b, c, d], 'B D'],
  ['no campaign that is over', [a, { ...b, endDate: '2020-01-01' }, c], 'A C'],
  ['nothing before or after its time', [past, a, future, unreadable], 'A'],
  ['nothing where editors left something else', { A: [a] }, ''],
  ['what can be read', [null, 'text', a], 'A'],
])('shows %s', (_rule, instances, expected) => {
  const names = currentInstances({ instances }).map(({ name }) => name);
  expect(names.join(' ')).toBe(expected);
});

function open(document: unknown, environment = Environment.PROD) {
  const provider = new CoreContentManagementSystemProvider({ propertyId: 'a/b', environment });
  const get = jest.spyOn(provider.network, 'get').mockResolvedValue({ data: document } as never);
  return { provider, get, system: new ContentManagementSystem(provider) };
}

const slots = {
  Home: {
    Top: { instances: [a], note: 'kept' },
    Tiles: { instantiable: true, instances: { men: [a], women: [c, d] } },
  },
};

test('answers for slots, from one document', async () => {
  const { system, get } = open(slots);
  const [top, women, children, all, none] = await Promise.all([
    system.contentForSlot('Home', 'Top', 'women'),
    system.contentForSlot('Home', 'Tiles', 'women'),
    system.contentForSlot('Home', 'Tiles', 'children'),
    system.contentForSlot('Home', 'Tiles'),
    system.contentForSlot('Home', 'constructor'),
  ]);
  expect([top, women?.instances, children?.instances, all?.instances, none]).toEqual([
    { instances: [a], note: 'kept' },
    [c, d],
    [],
    [],
    null,
  ]);
  expect(await system.identifiersForSlot('Home', 'Tiles')).toEqual(['men', 'women']);
  expect(await system.identifiersForSlot('Home', 'Top')).toBeNull();
  expect(await system.contentForGroup('Home')).toBe(slots.Home);
  expect(get.mock.calls).toEqual([['/prod/property/a%2Fb/cms/4.json']]);
});

test('asks again after a failure', async () => {
  const warn = jest.spyOn(console, 'warn').mockImplementation();
  const { provider, get } = open(slots);
  const failure = new Error('offline');
  get.mockRejectedValueOnce(failure);
  await expect(provider.contentForSlot('Home', 'Top')).rejects.toBe(failure);
  expect(warn).toHaveBeenCalledWith('CoreContentManagementSystemProvider\nError: Error: offline');
  expect((await provider.contentForSlot('Home', 'Top'))?.instances).toEqual([a]);
});

describe('content for a place', () => {
  const lyon = { latitude: 45.76, longitude: 4.83 };
  const targets = [{ id: 'lyon', city: [{ ...lyon, kilometres: 20 }] }];
  const local = { name: 'local', targets: ['lyon'] };
  const document = { Home: { Top: { instances: [a, local] } } };
  const namesAt = async (coords: typeof lyon, _Targets: unknown) => {
    const locate = jest.spyOn(position, 'get').mockResolvedValue({ coords });
    const slot = await open({ ...document, _Targets }).system.contentForSlot('Home', 'Top');
    return [slot?.instances.map(({ name }) => name).join(' '), locate.mock.calls.length];
  };

  test.each([
    ['shows there', lyon, targets, 'A local', 1],
    ['hides elsewhere', { latitude: 48.86, longitude: 2.35 }, targets, 'A', 1],
    ['hides where its place cannot be read', lyon, [{ id: 'lyon', city: 'Lyon' }], 'A', 1],
    ['locates nobody without need', lyon, [], 'A local', 0],
  ])('%s', async (_rule, coords, given, names, lookups) => {
    expect(await namesAt(coords, given)).toEqual([names, lookups]);
  });

  test('fails when the phone cannot tell where it is', async () => {
    jest.spyOn(console, 'warn').mockImplementation();
    jest.spyOn(position, 'get').mockRejectedValue(new Error('off'));
    const { system } = open({ ...document, _Targets: targets });
    await expect(system.contentForSlot('Home', 'Top')).rejects.toThrow('does not tell');
  });
});
