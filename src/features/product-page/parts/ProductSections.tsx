import { Fragment } from 'react';
import { palette } from '@/design/theme';
import { StyleSheet, View } from '@/platform/ui';
import { useAppSelector } from '@/store';
import { ProductDisplaySkeleton } from '@/ui/products';
import type { SectionLayoutHandlers } from '../page/sectionScroller';
import type { Block, Section, SectionProps } from './section';

const always = () => true;

function SectionView({ section, ...props }: SectionProps & { section: Section }) {
  const { Part, flag = always, isFor = always } = 'Part' in section ? section : { Part: section };
  return useAppSelector(flag) && isFor(props.page.product) ? <Part {...props} /> : null;
}

/**
 * The sections of the page from top to bottom. Some of them appear before the product has loaded, with the data from
 * the product list.
 */
export function ProductSections({
  blocks,
  places,
  ...props
}: SectionProps & { blocks: Block[]; places: Partial<SectionLayoutHandlers> }) {
  const { page } = props;
  const isShown = ({ key, isEarly, isFor = always }: Block) =>
    // The pictures always keep their space, so that the content below does not move.
    (page.isReady || key === 'pictures' || (isEarly && page.hasPreview)) && isFor(page.product);
  return (
    <>
      {blocks.filter(isShown).map(({ key, look, sections }) => {
        // biome-ignore lint/suspicious/noArrayIndexKey: the order of an edition's sections never changes
        const content = sections.map((section, at) => <SectionView key={at} {...props} section={section} />);
        if (look === 'wide') return <Fragment key={key}>{content}</Fragment>;
        return (
          <View
            key={key}
            style={[styles.block, look && styles[look]]}
            onLayout={key === 'sizes' || key === 'shipping' ? places[key] : undefined}
          >
            {content}
          </View>
        );
      })}
      {!page.isReady && <ProductDisplaySkeleton hasPicture={false} />}
    </>
  );
}

const styles = StyleSheet.create({
  block: { paddingHorizontal: 24, paddingBottom: 24 },
  close: { paddingTop: 8, paddingBottom: 0 },
  ruled: { paddingTop: 24, borderTopWidth: 1, borderTopColor: palette.rulerGrey },
});
