import { palette, typography } from '@/design/theme';
import { StyleSheet } from '@/platform/ui';
import { ProductPriceStyles } from '@/ui/products';

export const FavoritesStyles = StyleSheet.create({
  screenContainer: { flex: 1, backgroundColor: palette.lightGrey },
  items: { ...typography.info, marginVertical: 20, textAlign: 'center' },

  limitedView: { paddingVertical: 24 },
  limitedViewHeader: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 24,
    marginHorizontal: 16,
    marginBottom: 16,
  },
  limitedViewTitle: { ...typography.header3, lineHeight: 24 },
  limitedViewLink: { ...typography.info, lineHeight: 24, marginLeft: 16, textDecorationLine: 'underline' },
  limitedViewItems: { flexDirection: 'row', gap: 10 },
  limitedViewItem: { flex: 1 },

  primaryContentNoFavorites: { flex: 1 },
  headerContainer: { flex: 1, alignItems: 'center', justifyContent: 'center', paddingVertical: 24 },
  header3: { ...typography.header3, marginBottom: 20, textAlign: 'center' },
  paragraph: { ...typography.paragraph, width: '60%', textAlign: 'center' },
  button: { marginHorizontal: 24, marginBottom: 36 },
  /** Lets the empty state fill the screen. */
  stretched: { flexGrow: 1 },

  favoritesContainer: { flexGrow: 1, backgroundColor: palette.white },
  favoriteItem: { flex: 1, paddingBottom: 44 },
  favoriteDetail: { flex: 1, marginTop: 7 },
  isLeaving: { opacity: 0.6 },
  removalContainer: { ...StyleSheet.absoluteFill, alignItems: 'center' },
  removalTextItem: { ...typography.metaBold, fontSize: 18, lineHeight: 24, marginTop: 95 },
  eGiftError: { ...typography.meta, color: palette.darkRed, marginHorizontal: 12, marginVertical: 8 },
  oldPrice: ProductPriceStyles.oldPrice,

  PC13Container: { flex: 1 },
  productInfo: { marginBottom: 10, marginHorizontal: 15 },
  cardText: { ...typography.meta, marginTop: 4 },
  cardError: { ...typography.meta, color: palette.red, marginTop: 4 },
  cardRow: { marginBottom: 8 },
  cardLink: { alignSelf: 'flex-start', minHeight: 24, justifyContent: 'center' },
  cardAction: { ...typography.info, fontSize: 13, textDecorationLine: 'underline', textDecorationColor: palette.grey },
  cardActionHide: { opacity: 0 },
  activityIndicator: { position: 'absolute', bottom: 0, left: 26 },
  addToBagPC9: { flex: 1, justifyContent: 'flex-end', marginHorizontal: 15 },
  addToBagPC13: { flex: 1, justifyContent: 'flex-end', marginHorizontal: 15 },
  addToBagBtnStyle: { flexGrow: 0 },
});
