import { appRegion, type EditionCode, getRegionData } from '@/env';
import { type VKADataSource, vkaDataSourceFactory } from './vka';

export type { VKADataSource } from './vka';

/** Creates the object only when one of its properties is read for the first time. */
function createLazily<Source extends object>(make: () => Source) {
  let source: Source | undefined;
  return new Proxy({} as Source, {
    get: (_, name) => {
      source ??= make();
      return Reflect.get(source, name);
    },
  });
}

/** The operations of each edition, for code that belongs to a single edition. */
export const vkaDataSource = createLazily(vkaDataSourceFactory);
export const vkeDataSource = createLazily(() => (require('./vke') as typeof import('./vke')).vkeDataSourceFactory());
export const merakDataSource = createLazily(() =>
  (require('./merak') as typeof import('./merak')).merakDataSourceFactory(),
);

const dataSources: Record<EditionCode, object> = { vka: vkaDataSource, vke: vkeDataSource, merak: merakDataSource };

/** The operations of the running edition, for code that several editions share. */
export const vellsDataSource = new Proxy({} as VKADataSource, {
  get: (_, name) => Reflect.get(getRegionData(dataSources, appRegion), name),
});
