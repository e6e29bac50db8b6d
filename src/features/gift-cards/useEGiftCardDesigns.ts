import { useEffect, useEffectEvent } from 'react';
import type { Product, Swatch } from '@/records/product';
import { chainActionCreators, useAppDispatch } from '@/store';
import { useLatestAnswer } from '@/ui/useLatestAnswer';

/**
 * Loads the designs of the e-gift card. Each design is a product of its own. The first one is selected at the start.
 */
export function useEGiftCardDesigns() {
  const dispatch = useAppDispatch();
  const { eGiftCardDetailsPc9, eGiftCardSwatches, giftCardDetails } = chainActionCreators().cart;
  const range = useLatestAnswer<{ card: Product; designs: Swatch[] }>();
  const selection = useLatestAnswer<{ card: Product; design: Swatch } | undefined>();

  /** Selects a design. If it cannot be loaded, the previous design stays selected. */
  const choose = (design: Swatch) =>
    selection.ask(
      eGiftCardDetailsPc9(dispatch, { pc_9: design.code }).then(
        (card) => ({ card, design }),
        () => selection.answer,
      ),
    );

  async function readRange() {
    const card = await giftCardDetails(dispatch, { giftCardType: 'ELECTRONIC_GIFTCARD' });
    const { swatches = [] } = await eGiftCardSwatches(dispatch, { pc_9: card.code });
    // A design without a picture would be an invisible button.
    const designs = swatches.filter(({ imageUrl }) => imageUrl);
    const firstDesign = designs[0] ?? swatches[0];
    if (firstDesign) void choose(firstDesign);
    return { card, designs };
  }
  const load = () => range.ask(readRange());
  const loadInEffect = useEffectEvent(load);
  useEffect(() => void loadInEffect(), []);

  return {
    card: range.answer && (selection.answer?.card ?? range.answer.card),
    design: selection.answer?.design,
    designs: range.answer?.designs ?? [],
    isChanging: selection.isPending,
    failure: range.isPending ? undefined : range.error,
    load,
    choose,
  };
}
