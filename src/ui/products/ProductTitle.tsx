import { Text, View } from '@/platform/ui';
import { automation, format } from '@/ui/automation';
import { ProductListItemStyles as styles } from './styles';

export const ProductTitle = ({ productName, productCode = '' }: { productName?: string; productCode?: string }) => (
  <View style={styles.productTitleContainer}>
    <Text
      numberOfLines={2}
      style={styles.productTitle}
      testID={format(automation.id.Search.ProductTitle, { index: productCode })}
    >
      {productName}
    </Text>
  </View>
);
