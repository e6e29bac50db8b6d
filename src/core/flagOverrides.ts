import type { Feature } from '@/records/baseStore';
import { createStoredData } from './storage';

const FEATURE_FLAG_OVERRIDES = 'DEV_TOOLS_FEATURE_FLAG_OVERRIDES';

const isFeatureList = (data: unknown): data is Feature[] => Array.isArray(data);
const storedOverrides = createStoredData(FEATURE_FLAG_OVERRIDES, isFeatureList);
const saveOverrides = (overrides: Feature[]) => {
  void storedOverrides.set(overrides);
};

/** Resolves to a developer's overrides of feature flags. Test builds restore them at app start. */
export const getLocalDevToolsSettings = async () => ({ featureFlagOverrides: (await storedOverrides.get()) ?? [] });

export const addLocalDevToolsFeatureFlagOverride = (override: Feature, overrides: Feature[]) =>
  saveOverrides([...overrides, override]);

export const removeLocalDevToolsFeatureFlagOverride = (feature: string, overrides: Feature[]) =>
  saveOverrides(overrides.filter((override) => override.feature !== feature));
