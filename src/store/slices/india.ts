import type { CheckedPinCode } from '@/data/merak/misc';
import { createSlice } from '../scheme/slice';
import { storePrefixes } from './prefixes';

/** Only the Indian edition has the slices in this file. */
const pinCodeRequestNames = { checkPinCodeEligibility: 'CHECK_PINCODE_ELIGIBILITY' } as const;
export const { actionCreators: pinCodeActionCreators, reducer: pinCodeReducer } = createSlice({
  prefix: storePrefixes.pinCode,
  requestNames: pinCodeRequestNames,
  data: {} as Partial<CheckedPinCode>,
});

const adyenRequestNames = { fetchAPIKey: 'FETCH_API_KEY' } as const;
export const { actionCreators: adyenActionCreators, reducer: adyenReducer } = createSlice({
  prefix: storePrefixes.adyen,
  requestNames: adyenRequestNames,
  data: {} as { api_key?: string },
});
