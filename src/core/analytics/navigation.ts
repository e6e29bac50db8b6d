import { getGlobalProperties } from '.';
import { sendNamedEvent } from './send';

const track = (event: string, link_id: string) => sendNamedEvent(event, { ...getGlobalProperties(), link_id });
const trackMenuExpansion = (...path: string[]) => track('Navigation Expansion', ['Nav Expansion', ...path].join(' | '));

/** Events of the shop's menu: a department (level 1), an entry below it (level 2), and the chosen entry (level 3). */
export const trackCategoryL1 = (uid: string) => trackMenuExpansion(uid);
export const trackCategoryL2 = (screenTitle: string, title: string) => trackMenuExpansion(screenTitle, title);
export const trackCategoryL3 = (id: string) => trackMenuExpansion(id);

export const trackClickToReviews = (linkId: string) => track('Navigation Click', linkId);
export const trackClickToReviewsOrMoreDetails = trackClickToReviews;
