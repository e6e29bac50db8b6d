import { appRegion, type EditionCode, getRegionData } from '@/env';
import { type VKADataSource, vkaDataSourceFactory } from './vka';

export type { VKADataSource } from './vka';

/** An object that is created when one of its properties is first read. */
function lazy<Source extends object>(make: () => Source) {
  let source: Source | undefined;
  return new Proxy({} as Source, {
    get: (_, name) => {
      source ??= make();
      return Reflect.get(source, name);
    },
  });
}

/** All operations of an edition, in groups. Code for a single edition uses that edition's source. */
export const vkaDataSource = lazy(vkaDataSourceFactory);
export const vkeDataSource = lazy(() => (require('./vke') as typeof import('./vke')).vkeDataSourceFactory());
export const merakDataSource = lazy(() => (require('./merak') as typeof import('./merak')).merakDataSourceFactory());

const sources: Record<EditionCode, object> = { vka: vkaDataSource, vke: vkeDataSource, merak: merakDataSource };

/** The operations of the running edition, for code that several editions share. */
export const vellsDataSource = new Proxy({} as VKADataSource, {
  get: (_, name) => Reflect.get(getRegionData(sources, appRegion), name),
});
