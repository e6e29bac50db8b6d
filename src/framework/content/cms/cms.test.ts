import { position } from '@/platform/geofencing';
import { ContentManagementSystem } from './ContentManagementSystem';
import { CoreContentManagementSystemProvider } from './CoreContentManagementSystemProvider';
import { ContentManagementSystemEnvironment as Environment } from './provider';
import { currentInstances } from './schedule';

afterEach(() => jest.restoreAllMocks());

const plainInstance = { name: 'A' };
const overwritingInstance = { name: 'B', overwrite: true, campaign: 'X' };
const otherCampaignInstance = { name: 'C', campaign: 'Y' };
const sameCampaignInstance = { name: 'D', campaign: 'X' };
const pastInstance = { name: 'past', endDate: '2020-01-01' };
const futureInstance = { name: 'future', startDate: '2999-01-01' };
const instanceWithInvalidDate = { name: 'unreadable', startDate: 'soon' };

test.each([
  ['all instances if none has `overwrite`', [plainInstance, otherCampaignInstance, sameCampaignInstance], 'A C D'],
  [
    'only the campaign whose instance has `overwrite`',
    [plainInstance, overwritingInstance, otherCampaignInstance, sameCampaignInstance],
    'B D',
  ],
  [
    'all instances again after the one with `overwrite` has ended',
    [plainInstance, { ...overwritingInstance, endDate: '2020-01-01' }, otherCampaignInstance],
    'A C',
  ],
  [
    'only instances whose dates include today',
    [pastInstance, plainInstance, futureInstance, instanceWithInvalidDate],
    'A',
  ],
  ['nothing if the instances are not a list', { A: [plainInstance] }, ''],
  ['only instances that are objects', [null, 'text', plainInstance], 'A'],
])('shows %s', (_rule, instances, expected) => {
  const names = currentInstances({ instances }).map(({ name }) => name);
  expect(names.join(' ')).toBe(expected);
});

function createContentSystem(document: unknown, environment = Environment.PROD) {
  const provider = new CoreContentManagementSystemProvider({ propertyId: 'a/b', environment });
  const get = jest.spyOn(provider.network, 'get').mockResolvedValue({ data: document } as never);
  return { provider, get, system: new ContentManagementSystem(provider) };
}

const slots = {
  Home: {
    Top: { instances: [plainInstance], note: 'kept' },
    Tiles: {
      instantiable: true,
      instances: { men: [plainInstance], women: [otherCampaignInstance, sameCampaignInstance] },
    },
  },
};

test('reads all slots from a single request', async () => {
  const { system, get } = createContentSystem(slots);
  const [top, women, children, all, none] = await Promise.all([
    system.contentForSlot('Home', 'Top', 'women'),
    system.contentForSlot('Home', 'Tiles', 'women'),
    system.contentForSlot('Home', 'Tiles', 'children'),
    system.contentForSlot('Home', 'Tiles'),
    system.contentForSlot('Home', 'constructor'),
  ]);
  expect([top, women?.instances, children?.instances, all?.instances, none]).toEqual([
    { instances: [plainInstance], note: 'kept' },
    [otherCampaignInstance, sameCampaignInstance],
    [],
    [],
    null,
  ]);
  expect(await system.identifiersForSlot('Home', 'Tiles')).toEqual(['men', 'women']);
  expect(await system.identifiersForSlot('Home', 'Top')).toBeNull();
  expect(await system.contentForGroup('Home')).toBe(slots.Home);
  expect(get.mock.calls).toEqual([['/prod/property/a%2Fb/cms/4.json']]);
});

test('sends a new request after a failed one', async () => {
  const warn = jest.spyOn(console, 'warn').mockImplementation();
  const { provider, get } = createContentSystem(slots);
  const failure = new Error('offline');
  get.mockRejectedValueOnce(failure);
  await expect(provider.contentForSlot('Home', 'Top')).rejects.toBe(failure);
  expect(warn).toHaveBeenCalledWith('CoreContentManagementSystemProvider\nError: Error: offline');
  expect((await provider.contentForSlot('Home', 'Top'))?.instances).toEqual([plainInstance]);
});

describe('content targeted at a location', () => {
  const lyon = { latitude: 45.76, longitude: 4.83 };
  const targets = [{ id: 'lyon', city: [{ ...lyon, kilometres: 20 }] }];
  const local = { name: 'local', targets: ['lyon'] };
  const document = { Home: { Top: { instances: [plainInstance, local] } } };
  const namesAt = async (coords: typeof lyon, _Targets: unknown) => {
    const locate = jest.spyOn(position, 'get').mockResolvedValue({ coords });
    const slot = await createContentSystem({ ...document, _Targets }).system.contentForSlot('Home', 'Top');
    return [slot?.instances.map(({ name }) => name).join(' '), locate.mock.calls.length];
  };

  test.each([
    ['is shown inside the area', lyon, targets, 'A local', 1],
    ['is hidden outside the area', { latitude: 48.86, longitude: 2.35 }, targets, 'A', 1],
    ['is hidden if the area is unreadable', lyon, [{ id: 'lyon', city: 'Lyon' }], 'A', 1],
    ['is shown without locating the phone if there are no targets', lyon, [], 'A local', 0],
  ])('%s', async (_rule, coords, areas, names, lookups) => {
    expect(await namesAt(coords, areas)).toEqual([names, lookups]);
  });

  test('fails if the phone’s location is unknown', async () => {
    jest.spyOn(console, 'warn').mockImplementation();
    jest.spyOn(position, 'get').mockRejectedValue(new Error('off'));
    const { system } = createContentSystem({ ...document, _Targets: targets });
    await expect(system.contentForSlot('Home', 'Top')).rejects.toThrow('does not tell');
  });
});
