import { useEffect, useEffectEvent, useState } from 'react';
import { isSizeAvailable } from '@/commerce/variantStock';
import type { VellsException } from '@/core/errors';
import { vellsDataSource } from '@/data';
import { StyleSheet, View } from '@/platform/ui';
import type { Product, VariantOption } from '@/records/product';
import { FailureNotice, Spinner } from '@/ui/controls';
import type { Dismiss } from '@/ui/popups';
import { ProductSizeSelector } from '@/ui/products';

type Props = {
  /** Of the size that is in the bag. */
  code: string;
  productId: string;
  /** Answers with the code of another one. */
  dismiss: Dismiss<string>;
};

/** The other sizes of something in the bag. */
export function SizePopup({ code, productId, dismiss }: Props) {
  const [product, setProduct] = useState<Product>();
  const [failure, setFailure] = useState<VellsException>();
  const [chosen, setChosen] = useState(code);
  const load = () => {
    setFailure(undefined);
    return vellsDataSource.product.fetchProductDetails({ productId }).then(setProduct, setFailure);
  };
  const begin = useEffectEvent(load);
  useEffect(() => void begin(), []);
  const options = product?.variantOptions ?? [];

  function choose(size?: VariantOption) {
    if (!size) return;
    // A waist may be there, but not in the length that is in the bag: that is chosen next.
    if (isSizeAvailable(size, {})) dismiss({ completed: true, value: size.code });
    else setChosen(size.code);
  }

  return (
    <View style={styles.box}>
      {failure && <FailureNotice error={failure} onRetry={load} />}
      {!product && !failure && <Spinner />}
      {product && (
        <ProductSizeSelector
          product={product}
          options={options}
          currentOption={options.find((option) => option.code === chosen)}
          outOfStockUnselectable
          onChange={choose}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  box: { paddingHorizontal: 24, paddingBottom: 32 },
});
