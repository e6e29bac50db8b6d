import { registerHooks } from 'node:module';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { projectFolder } from '../../scripts/tools.ts';
import { measureInTurns, type Row } from '../row.ts';

/** Lets Node find the app's modules in the same way as the bundler. */
const findAppModules = () =>
  registerHooks({
    resolve(name, context, resolve) {
      const path = name.startsWith('@/') ? pathToFileURL(join(projectFolder, 'src', name.slice(2))).href : name;
      for (const ending of ['.ts', '/index.ts']) {
        try {
          return { ...resolve(path + ending, context), format: 'module-typescript' };
        } catch {}
      }
      return resolve(path.startsWith('lodash/') ? `${path}.js` : path, context);
    },
  });

type Dispatch = (action: { type: string; hashId?: string; data?: object }) => unknown;

/** Creates a store with an open list of `count` products. Resolves to its `dispatch`. */
async function createStoreWithProducts(count: number): Promise<Dispatch> {
  // Loads these modules through a variable path, so that this folder's type check leaves them out. They need the app's
  // compiler options.
  const load = (name: string) => import(`@/store/${name}`);
  const { configureStore } = await load('store');
  const { reducers } = await load('reducers');
  const { dispatch }: { dispatch: Dispatch } = configureStore({}, reducers.vka);
  const products = Array.from({ length: count }, (_, i) => ({ code: String(i), name: 'Jeans', price: { value: i } }));
  dispatch({ type: 'PRODUCT_LIST_HASH__INIT_ITEM', hashId: 'list' });
  dispatch({ type: 'PRODUCT_LIST_HASH__REQUEST_DONE__FETCH_PRODUCT_LIST', hashId: 'list', data: { products } });
  return dispatch;
}

const dispatchCount = 20_000;

export default {
  title: 'One dispatch in a store with 1,000 products / in an empty one',
  unit: 'µs',
  async measure() {
    const hooks = findAppModules();
    const [full, empty] = [await createStoreWithProducts(1000), await createStoreWithProducts(0)];
    hooks.deregister();
    const time = async (dispatch: Dispatch) => {
      const startTime = performance.now();
      for (let i = 0; i < dispatchCount; i++)
        dispatch({ type: 'PRODUCT_LIST_HASH__REQUEST_START__FETCH_PRODUCT_LIST', hashId: 'list' });
      return ((performance.now() - startTime) * 1000) / dispatchCount;
    };
    return measureInTurns(
      15,
      () => time(full),
      () => time(empty),
    );
  },
} satisfies Row;
