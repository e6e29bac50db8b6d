import { getGlobalProperties, sanitize, segmentClient, trackError } from '@/core/analytics';
import { createAndLogVellsError } from '@/core/errors';
import { env } from '@/env';
import { tr, trKeys } from '@/i18n';
import { device } from '@/platform/device';
import { share } from '@/platform/dialogs';
import type { Product } from '@/records/product';

type ProductToShare = Partial<Pick<Product, 'vkcoBreadcrumbs' | 'merchantBadge' | 'baseProduct'>>;

/** Only the name is encoded, because the link service needs the other parameters as they are. */
function createShareLink(productId: string, imageUrl: string, productName: string): string {
  const parameters = [
    `$deeplink_path=vell://app/shop/product/${productId}`,
    `$desktop_url=${tr.string(trKeys.DYNAMIC_LINKS.SHARE, { productId })}`,
    `$og_image_url=${imageUrl}`,
    `$og_title=${encodeURIComponent(productName)}`,
  ];
  return `https://${env.app.branchio.linkDomain}?${parameters.join('&')}`;
}

function trackShare(
  productId: string,
  productName: string,
  product: ProductToShare,
  shared: Awaited<ReturnType<typeof share>>,
) {
  if (!shared.action) return;
  const properties = {
    product_category: product.vkcoBreadcrumbs?.[0]?.categoryCode ?? '',
    product_department: product.merchantBadge ?? '',
    product_shared_value: productName,
    pdpGroupId: product.baseProduct ?? '',
    product_id: productId,
    ...getGlobalProperties(),
  };
  const isShared = shared.action === 'sharedAction';
  const tracking = isShared
    ? segmentClient.track('Product Shared', sanitize({ share_via: shared.activityType ?? '', ...properties }))
    : segmentClient.track('Product Share Abandoned', sanitize(properties));
  tracking.catch(() => {});
}

/** Opens the phone's share dialog. Resolves at once, without waiting for the shopper. */
export async function showShareProductPopup(
  productId: string,
  image: { url: string },
  productName: string,
  product?: ProductToShare,
): Promise<void> {
  const link = createShareLink(productId, image.url, productName);
  share(device.os === 'ios' ? { url: link } : { message: link }).then(
    (shared) => product && trackShare(productId, productName, product, shared),
    (error: unknown) =>
      trackError(String(error)).catch((failure: unknown) =>
        createAndLogVellsError({ error: failure, devNote: 'Error executing share option' }),
      ),
  );
}
