import { Text, useWindowDimensions, View } from '@/platform/ui';
import { automation, format } from '@/ui/automation';
import { ProductListItemStyles as styles } from './styles';

export function ProductTitle({ productName, productCode = '' }: { productName?: string; productCode?: string }) {
  const { fontScale } = useWindowDimensions();
  return (
    <View style={styles.productTitleContainer}>
      <Text
        // A larger font gets more lines, so that the same number of words is visible.
        numberOfLines={Math.ceil(2 * fontScale)}
        style={styles.productTitle}
        testID={format(automation.id.Search.ProductTitle, { index: productCode })}
      >
        {productName}
      </Text>
    </View>
  );
}
