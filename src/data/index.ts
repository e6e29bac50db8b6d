import { appRegion, type EditionCode, getRegionData } from '@/env';
import { type VKADataSource, vkaDataSourceFactory } from './vka';

export type { VKADataSource } from './vka';

/** Creates the object only when one of its properties is read for the first time. */
function lazy<Source extends object>(make: () => Source) {
  let source: Source | undefined;
  return new Proxy({} as Source, {
    get: (_, name) => {
      source ??= make();
      return Reflect.get(source, name);
    },
  });
}

/** The operations of each edition, for code that belongs to a single edition. */
export const vkaDataSource = lazy(vkaDataSourceFactory);
export const vkeDataSource = lazy(() => (require('./vke') as typeof import('./vke')).vkeDataSourceFactory());
export const merakDataSource = lazy(() => (require('./merak') as typeof import('./merak')).merakDataSourceFactory());

const sources: Record<EditionCode, object> = { vka: vkaDataSource, vke: vkeDataSource, merak: merakDataSource };

/** The operations of the running edition, for code that several editions share. */
export const vellsDataSource = new Proxy({} as VKADataSource, {
  get: (_, name) => Reflect.get(getRegionData(sources, appRegion), name),
});
