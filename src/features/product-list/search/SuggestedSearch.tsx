import { ScrollView } from '@/platform/ui';
import { SearchTexts } from './SearchTexts';

type Props = { suggestions: string[]; onSelect: (suggestion: string) => unknown };

export const SuggestedSearch = ({ suggestions, onSelect }: Props) => (
  <ScrollView keyboardShouldPersistTaps="handled">
    <SearchTexts title="SUGGESTED" texts={suggestions} onSelect={onSelect} />
  </ScrollView>
);
