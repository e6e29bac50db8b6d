import { createStoredText } from '@/core/storage';
import type { NavigationLink } from '@/records/content';

const storedDepartmentName = createStoredText('lastNavSelected');

/**
 * Returns the department that the shopper selected last, or else the first one. The selection is saved by its label.
 */
export async function getSelectedPersistedItemOrFirst(links: NavigationLink[]): Promise<NavigationLink | undefined> {
  const label = await storedDepartmentName.get();
  return links.find(({ link_text }) => link_text === label) ?? links[0];
}

export const persistSelection = ({ link_text = '' }: NavigationLink): Promise<void> =>
  storedDepartmentName.set(link_text).catch(() => {});
