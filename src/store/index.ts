export { appendAbandonmentPDP, handleAbandonmentRequest } from './abandonment';
export { actionCreators } from './actions';
export { createBagReadGuard } from './bagReading';
export { chainActionCreators } from './chains';
export { BagLimitError } from './flows/cart';
export { merakFlows } from './flows/merak';
export { vkaFlows } from './flows/vka';
export { vkeFlows } from './flows/vke';
export { reducers } from './reducers';
export { createReduxStore } from './runtime';
export { ApiRequestStatus, type Dispatch, type RequestStatus } from './scheme/record';
export * from './selectors';
export { InventoryLocations } from './slices/catalogue';
export {
  getState,
  type RootState,
  useAppDispatch,
  useAppSelector,
} from './state';
export { configureStore, setGlobalData } from './store';
