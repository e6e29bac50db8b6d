export { appendAbandonmentPDP, handleAbandonmentRequest, removeAbandonmentPDP } from './abandonment';
export { actionCreators } from './actions';
export { startBagReading } from './bagReading';
export { type ChainActionCreators, chainActionCreators } from './chains';
export { BagLimitError } from './flows/cart';
export { merakFlows } from './flows/merak';
export { vkaFlows } from './flows/vka';
export { vkeFlows } from './flows/vke';
export { reducers } from './reducers';
export { openStore } from './runtime';
export { ApiRequestStatus, type Dispatch, type RequestStatus } from './scheme/record';
export * from './selectors';
export { AppMode } from './slices/app';
export { InventoryLocations } from './slices/catalogue';
export {
  getState,
  type MERAKAppStore,
  type RootState,
  useAppDispatch,
  useAppSelector,
  type VKAAppStore,
  type VKEAppStore,
} from './state';
export { configureStore, setGlobalData } from './store';
