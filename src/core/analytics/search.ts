import { getGlobalProperties } from '.';
import { sendEvent as track } from './send';

const createImpressionTracker = (event: string) => (suggestions: unknown[]) =>
  track(event, { search_suggestions: suggestions });
const createInteractionTracker = (event: string) => (suggestion: string, suggestions: unknown[]) =>
  track(event, { search_suggestion_clicked: suggestion, search_suggestions: suggestions });

export const searchInteraction = () =>
  track('Search Interaction', { link_id: 'search click', ...getGlobalProperties() });

export const searchByAutocompleteSelection = (suggestion: string, suggestions: unknown[], term: string) =>
  track('Autocomplete Selection', {
    search_suggestion_clicked: suggestion,
    search_suggestions: suggestions,
    search_term: term,
  });

export const searchBySuggestedSearchInteraction = createInteractionTracker('Suggested Search Interaction');
export const topSearchImpressionAnalytics = createImpressionTracker('Top Search Impression');
export const topSearchInteractionAnalytics = createInteractionTracker('Top Search Interaction');
export const popularProductsImpressionAnalytics = createImpressionTracker('Popular Products Impression');
export const popularProductsInteractionAnalytics = createInteractionTracker('Popular Products Interaction');
