import { trKeys, useTr } from '@/i18n';
import { SearchTexts } from './SearchTexts';

type Props = { topSearches: string[]; onSelect: (text: string) => unknown };

export function TopSearches({ topSearches, onSelect }: Props) {
  const tr = useTr();
  if (topSearches.length === 0) return null;
  return <SearchTexts title={tr.string(trKeys.Search.TOP_SEARCHES)} texts={topSearches} onSelect={onSelect} />;
}
