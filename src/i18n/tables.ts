import type { EditionCode } from '@/env';
import type { Table } from './keys';
import type { Tables } from './translator';

/**
 * The tables of texts for each edition. They leave out texts that are the same in American English, because missing
 * texts come from `enUS`.
 */
export const translations: Readonly<Record<EditionCode, Tables>> = {
  vka: new Map<string, () => Table>([
    ['en-ca', () => require('./enCA.json') as typeof import('./enCA.json')],
    ['fr', () => (require('./frCA') as typeof import('./frCA')).frCA],
  ]),
  vke: new Map<string, () => Table>([
    ['en', () => require('./enUK.json') as typeof import('./enUK.json')],
    ['cs', () => (require('./czCZ') as typeof import('./czCZ')).czCZ],
    ['da', () => (require('./daDK') as typeof import('./daDK')).daDK],
    ['de', () => (require('./deDE') as typeof import('./deDE')).deDE],
    ['es', () => (require('./esES') as typeof import('./esES')).esES],
    ['fr', () => (require('./frFR') as typeof import('./frFR')).frFR],
    ['it', () => (require('./itIT') as typeof import('./itIT')).itIT],
    ['nl', () => (require('./nlNL') as typeof import('./nlNL')).nlNL],
    ['pl', () => (require('./plPL') as typeof import('./plPL')).plPL],
    ['sv', () => (require('./svSE') as typeof import('./svSE')).svSE],
  ]),
  merak: new Map<string, () => Table>([['en', () => require('./enIN.json') as typeof import('./enIN.json')]]),
};
