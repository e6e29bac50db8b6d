import { getGlobalProperties } from '.';
import { sendEvent as track } from './send';

const impression = (event: string) => (suggestions: unknown[]) => track(event, { search_suggestions: suggestions });
const interaction = (event: string) => (picked: string, suggestions: unknown[]) =>
  track(event, { search_suggestion_clicked: picked, search_suggestions: suggestions });

export const searchInteraction = () =>
  track('Search Interaction', { link_id: 'search click', ...getGlobalProperties() });

export const searchByAutocompleteSelection = (picked: string, suggestions: unknown[], term: string) =>
  track('Autocomplete Selection', {
    search_suggestion_clicked: picked,
    search_suggestions: suggestions,
    search_term: term,
  });

export const searchBySuggestedSearchInteraction = interaction('Suggested Search Interaction');
export const topSearchImpressionAnalytics = impression('Top Search Impression');
export const topSearchInteractionAnalytics = interaction('Top Search Interaction');
export const popularProductsImpressionAnalytics = impression('Popular Products Impression');
export const popularProductsInteractionAnalytics = interaction('Popular Products Interaction');
