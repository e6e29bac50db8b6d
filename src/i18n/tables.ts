import type { EditionCode } from '@/env';
import type { Table } from './keys';
import type { Tables } from './translator';

/**
 * What each edition has beside American English, which stands behind all of them: a table leaves out what reads the
 * same there.
 */
export const translations: Readonly<Record<EditionCode, Tables>> = {
  vka: new Map<string, () => Table>([
    ['en-ca', () => require('./enCA.json') as typeof import('./enCA.json')],
    ['fr', () => (require('./frCA') as typeof import('./frCA')).frCA],
  ]),
  vke: new Map(),
  merak: new Map<string, () => Table>([['en', () => require('./enIN.json') as typeof import('./enIN.json')]]),
};
