import { getGlobalProperties } from '.';
import { sendNamedEvent } from './send';

const track = (event: string, link_id: string) => sendNamedEvent(event, { ...getGlobalProperties(), link_id });
const trackExpansion = (...path: string[]) => track('Navigation Expansion', ['Nav Expansion', ...path].join(' | '));

/** The menus of the shop, from a department down to the entry that somebody has chosen. */
export const trackCategoryL1 = (uid: string) => trackExpansion(uid);
export const trackCategoryL2 = (screenTitle: string, title: string) => trackExpansion(screenTitle, title);
export const trackCategoryL3 = (id: string) => trackExpansion(id);

export const trackClickToReviews = (linkId: string) => track('Navigation Click', linkId);
export const trackClickToReviewsOrMoreDetails = trackClickToReviews;
