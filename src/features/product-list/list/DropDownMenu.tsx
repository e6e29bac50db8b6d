import { type ComponentRef, useRef } from 'react';
import { SvgRes } from '@/design/resources';
import { palette, typography } from '@/design/theme';
import { type Texts, trKeys, useTr } from '@/i18n';
import { Modal, Pressable, StyleSheet, Text, useWindowDimensions, View } from '@/platform/ui';
import type { Sort } from '@/records/search';
import { automation, format } from '@/ui/automation';
import { Touchable } from '@/ui/controls';
import { capitaliseFirstLetter } from '../model/facets';

/** The position and the minimum width of the open sort menu. */
export type MenuPosition = { right: number; top: number; minWidth: number };

const testIds = automation.id.ProductList;

function getSortLabel(sorts: Sort[], tr: Texts) {
  const label = capitaliseFirstLetter(tr.string(trKeys.ProductListSortFilterModal.SORT_BY));
  const selectedNames = sorts.flatMap(({ selected, name }) => (selected ? name : []));
  return `${tr.withColon(label)} ${selectedNames.join(',')}`;
}

type SortButtonProps = { sorts?: Sort[]; isOpen: boolean; open: (place: MenuPosition) => void };

/** A button that shows the current sort order. It opens `SortMenu` over the button. */
export function DropDownMenu({ sorts = [], isOpen, open }: SortButtonProps) {
  const tr = useTr();
  const box = useRef<ComponentRef<typeof View>>(null);
  const { width } = useWindowDimensions();
  const name = getSortLabel(sorts, tr);
  // `right` is the distance from the right edge of the window, so that the menu grows to the left if large text needs
  // more room.
  const measure = () =>
    box.current?.measureInWindow((left, top, minWidth) => open({ right: width - left - minWidth, top, minWidth }));
  return (
    <View ref={box} collapsable={false} style={DropDownStyles.container}>
      <Touchable
        role="button"
        aria-label={tr.string(trKeys.ImageAltText.SORT_PRODUCTS, { order: name })}
        aria-expanded={isOpen}
        style={DropDownStyles.box}
        onPress={measure}
      >
        <Text numberOfLines={2} style={DropDownStyles.name} testID={testIds.SortButton}>
          {name}
        </Text>
        <SvgRes.BottomArrow aria-hidden width={16} height={16} />
      </Touchable>
    </View>
  );
}

type MenuProps = { sorts?: Sort[]; place?: MenuPosition; close: () => void; selectedItem: (code: string) => unknown };

/**
 * The menu with all sort orders. It is rendered outside `FilterBar`, because a reload of the list can remount the bar
 * and would close the menu.
 */
export function SortMenu({ sorts = [], place, close, selectedItem }: MenuProps) {
  const tr = useTr();
  const name = getSortLabel(sorts, tr);
  return (
    <Modal transparent statusBarTranslucent aria-label={name} visible={place !== undefined} onRequestClose={close}>
      <Pressable role="button" aria-label={name} tabIndex={-1} style={DropDownStyles.backdrop} onPress={close} />
      <View role="radiogroup" aria-label={name} style={[DropDownStyles.panel, place]}>
        <View style={DropDownStyles.heading}>
          <Text numberOfLines={1} style={DropDownStyles.name}>
            {name}
          </Text>
        </View>
        {sorts.map(({ code, name: label, selected }, index) => {
          const Circle = selected ? SvgRes.SelectedCircle : SvgRes.UnselectedCircle;
          return (
            <Touchable
              key={code}
              role="radio"
              aria-checked={selected}
              aria-label={label}
              testID={format(testIds.sortItems, { index })}
              style={DropDownStyles.sort}
              onPress={() => {
                selectedItem(code);
                close();
              }}
            >
              <Circle aria-hidden />
              <Text style={DropDownStyles.sortName}>{label}</Text>
            </Touchable>
          );
        })}
      </View>
    </Modal>
  );
}

const borderStyle = { borderWidth: 1, borderColor: palette.borderGrey } as const;

export const DropDownStyles = StyleSheet.create({
  container: { flex: 1.5 },
  box: {
    ...borderStyle,
    flexGrow: 1,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
    paddingHorizontal: 8,
  },
  name: { ...typography.meta, letterSpacing: 0.5, flexShrink: 1 },
  backdrop: { ...StyleSheet.absoluteFill, backgroundColor: palette.translucentBlack },
  panel: { ...borderStyle, position: 'absolute', maxWidth: '60%', backgroundColor: palette.white },
  heading: {
    minHeight: 40,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 8,
    borderBottomWidth: 1,
    borderBottomColor: palette.borderGrey,
  },
  sort: { minHeight: 52, flexDirection: 'row', alignItems: 'center', paddingVertical: 8, paddingRight: 12 },
  sortName: { ...typography.meta, flexShrink: 1 },
});
