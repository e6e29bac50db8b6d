import {
  appRegion,
  chooseEnvironment,
  type Environment,
  edition,
  env,
  environments,
  getRegionSpecificData,
  isMerak,
  isVka,
  isVke,
  setEnvironment,
  webAddress,
} from '.';

const createEnvironment = (name: string) => ({ app: { name } }) as Environment;

test.each([
  ['the one that is named', { a: createEnvironment('a'), b: createEnvironment('b') }, 'b', 'b'],
  ['"prod" for an unknown name', { a: createEnvironment('a'), prod: createEnvironment('prod') }, 'b', 'prod'],
  ['"prod" for no name', { a: createEnvironment('a'), prod: createEnvironment('prod') }, undefined, 'prod'],
  ['the first one where there is no "prod"', { a: createEnvironment('a'), b: createEnvironment('b') }, 'c', 'a'],
  ['none of the names that every record inherits', { a: createEnvironment('a') }, 'constructor', 'a'],
])('chooses the environment: %s', (_, index, name, expected) => {
  expect(chooseEnvironment(index, name).app.name).toBe(expected);
});

test('in development, the app starts as the Americas edition with the local back end', () => {
  expect(env.app).toMatchObject({ regionCode: 'vka', isEnvReady: true, vells: { apiDomain: 'localhost:4010' } });
});

test.each([
  ['vka_local', 'vka', [true, false, false], 'US'],
  ['vke_local', 'vke', [false, true, false], 'GB'],
  ['merak_local', 'merak', [false, false, true], 'IN'],
] as const)(
  'the environment %s selects its edition and all settings that depend on the edition',
  (name, region, flags, country) => {
    const before = env;
    setEnvironment(environments[name] ?? before);
    expect([appRegion, getRegionSpecificData('vka', 'vke', 'merak')]).toEqual([region, region]);
    expect([[isVka, isVke, isMerak], edition().getDefaultCountry]).toEqual([flags, country]);
    setEnvironment(before);
  },
);

test('a store build without its settings is not ready', () => {
  expect(environments.merak_store?.app).toMatchObject({ regionCode: 'merak', appEnv: 'store', isEnvReady: false });
});

test.each([
  ['localhost:4010', 'http://localhost:4010'],
  ['shop.localhost:4010', 'http://shop.localhost:4010'],
  ['127.0.0.1:4010', 'http://127.0.0.1:4010'],
  ['api.vell.example', 'https://api.vell.example'],
  ['localhost.vell.example', 'https://localhost.vell.example'],
  ['notlocalhost', 'https://notlocalhost'],
])('the address of the host %s is %s', (host, address) => {
  expect(webAddress(host)).toBe(address);
});
