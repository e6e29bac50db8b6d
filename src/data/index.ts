import { appRegion, type EditionCode } from '@/env';
import { merakDataSourceFactory } from './merak';
import { type VKADataSource, vkaDataSourceFactory } from './vka';
import { vkeDataSourceFactory } from './vke';

export type { VKADataSource } from './vka';

const factories = { vka: vkaDataSourceFactory, vke: vkeDataSourceFactory, merak: merakDataSourceFactory };
const made: Partial<Record<EditionCode, object>> = {};

/** All operations of the running edition, by groups. They are made when the first of them is used. */
export const vellsDataSource = new Proxy({} as VKADataSource, {
  get: (_, name) => {
    const source = made[appRegion] ?? factories[appRegion]();
    made[appRegion] = source;
    return Reflect.get(source, name);
  },
});
