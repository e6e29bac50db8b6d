import { useDispatch, useSelector } from 'react-redux';
import type { StateFromReducersMapObject } from 'redux';
import { runtime } from '@/core/runtime';
import type { reducers } from './reducers';
import type { Dispatch } from './scheme/record';
import type { GlobalData } from './store';

type Reducers = typeof reducers;
export type VKAAppStore = StateFromReducersMapObject<Reducers['vka']>;
export type VKEAppStore = StateFromReducersMapObject<Reducers['vke']>;
export type MERAKAppStore = StateFromReducersMapObject<Reducers['merak']>;

type AnyStore = VKAAppStore & Omit<VKEAppStore, keyof VKAAppStore> & Omit<MERAKAppStore, keyof VKAAppStore>;
type SharedSliceKey = keyof VKAAppStore & keyof VKEAppStore & keyof MERAKAppStore;

/** The state of the running edition. Slices that only some editions have are optional. */
export type RootState = Pick<AnyStore, SharedSliceKey> &
  Partial<Omit<AnyStore, SharedSliceKey>> & { global: GlobalData };

export const useAppSelector = useSelector.withTypes<RootState>();
export const useAppDispatch: () => Dispatch = useDispatch;

/** Returns the current state. For flows, which get only `dispatch`. */
export const getState = () => runtime.getState() as RootState;
