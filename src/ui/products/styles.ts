import { helpers, palette, typography } from '@/design/theme';
import { StyleSheet } from '@/platform/ui';

const labelStyle = { paddingTop: 2, paddingHorizontal: 16 } as const;

export const ProductListItemStyles = StyleSheet.create({
  productImageContainer: { position: 'relative' },
  productImage: { ...helpers.productImageDimensions, backgroundColor: palette.skeletonGrey },
  favoriteFab: {
    position: 'absolute',
    top: 0,
    right: 0,
    zIndex: 1,
    width: 32,
    height: 32,
    margin: 8,
    borderRadius: 20,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(255, 255, 255, 0.6)',
    boxShadow: '4px 0 4px rgba(0, 0, 0, 0.1)',
  },
  productTitleContainer: { paddingTop: 5, paddingHorizontal: 15 },
  // The space below is a margin and not a padding, because browsers would show the cut-off next line of a long name in
  // the padding.
  productTitle: { ...typography.meta, letterSpacing: 0, marginBottom: 5, paddingRight: 10 },
  productPriceContainer: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'flex-start',
    paddingLeft: 12,
    paddingRight: 10,
  },
  productPrice: { ...typography.productPrice, padding: 3 },
  oldPrice: { ...typography.productOldPrice, padding: 3, textDecorationLine: 'line-through' },
  comingSoonLabel: { ...typography.meta, ...labelStyle },
  soldOutLabel: { ...typography.meta, ...labelStyle, color: palette.red },
  promotionLabel: { ...typography.instruction, ...labelStyle, color: palette.red },
  merchantBadgeText: { ...typography.instruction, paddingHorizontal: 15 },
  productMemberExclusiveLabel: { ...typography.meta, fontSize: 10, paddingVertical: 5, paddingLeft: 15 },
  goldLoopBadgeContainer: { position: 'absolute', left: -19, top: 150, height: 50, elevation: 10, zIndex: 9 },
  goldLoopBadge: { flex: 1 },
});
