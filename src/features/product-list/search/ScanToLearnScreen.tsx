import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { ScanTracking, trackOnCameraPermission, trackScan } from '@/core/analytics/scan';
import { createAndLogVellsError } from '@/core/errors';
import { navDismissAll, navDismissAndPush } from '@/core/navigation';
import { requestCameraPermission } from '@/core/permissions';
import { appStorage } from '@/core/storage';
import { vellsDataSource } from '@/data';
import { palette } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { BarcodeScanner } from '@/platform/camera';
import { StyleSheet, View } from '@/platform/ui';
import { useDebouncedPress } from '@/ui/controls';
import { showErrorPopup, showScanToLearnErrorPopup, showScanToLearnPopup } from '@/ui/popups';
import { HeaderElementPresetCombo, ScreenTheme, ScreenWrapper, withScreenStyle } from '@/ui/screen';

const { getScanToLearnMode, setScanToLearnMode } = appStorage.scanToLearnMode;
const trackInteraction = (interactionType: string) =>
  trackOnCameraPermission({ eventName: 'App Interaction', interactionType });

/**
 * Resolves to true if the app is allowed to use the camera. Explains the scanner the first time, and requests the
 * camera permission.
 */
async function prepareScanner(): Promise<boolean> {
  if (!(await getScanToLearnMode())) {
    void trackOnCameraPermission({ eventName: 'Scan Interstitial Viewed' });
    if (!(await showScanToLearnPopup().catch(() => false))) return false;
  }
  void trackInteraction(ScanTracking.AppInteraction);
  const isGranted = await requestCameraPermission();
  if (isGranted) void trackInteraction(ScanTracking.AllowCamera);
  await setScanToLearnMode(true);
  return isGranted;
}

/** Scans the barcode on the label of a garment and opens the product page. */
function Screen() {
  const tr = useTr();
  const [isReady, setIsReady] = useState(false);
  const [isReading, setIsReading] = useState(true);
  const isMounted = useRef(true);

  const startScanner = useEffectEvent(async () => {
    if (await prepareScanner()) setIsReady(true);
    else if (isMounted.current) await navDismissAll().catch(() => {});
  });
  useEffect(() => {
    isMounted.current = true;
    void startScanner();
    return () => {
      isMounted.current = false;
    };
  }, []);

  /**
   * Opens the product of a barcode. Resolves to false if scanning should continue. Opens nothing if the shopper has
   * left the scanner in the meantime, because opening a product closes the current screen.
   */
  async function openScannedProduct(upcCode: string): Promise<boolean> {
    const { id, name } = await vellsDataSource.product.fetchProductByUPC({ upcCode });
    if (!isMounted.current) return true;
    if (id) {
      void trackScan({ eventName: 'Scan successful' });
      await navDismissAndPush('ProductDisplayScreen', { productId: id, headerTitle: name, isStoreMode: true });
      return true;
    }
    void trackScan({ eventName: 'Scan Unsuccessful' });
    if (!(await showScanToLearnErrorPopup().catch(() => false))) return false;
    const headerTitle = tr.string(trKeys.Search.SEARCH);
    await navDismissAndPush('ProductListScreen', {
      headerTitle,
      isStoreMode: true,
      isSearchMode: true,
      isScanMode: true,
    });
    return true;
  }

  // The camera reports the same code many times a second, so further codes are ignored during a lookup.
  const handleBarcode = useDebouncedPress(async ({ data }: { data: string }) => {
    if (!isReading) return;
    setIsReading(false);
    try {
      if (await openScannedProduct(data)) return;
    } catch (error) {
      if (!isMounted.current) return;
      const loggedError = createAndLogVellsError({ devNote: 'Error from ScanToLearn', error });
      await showErrorPopup(loggedError);
    }
    setIsReading(true);
  });

  return (
    <ScreenWrapper>
      <View style={styles.camera}>{isReady && <BarcodeScanner active={isReading} onRead={handleBarcode} />}</View>
    </ScreenWrapper>
  );
}

export const ScanToLearnScreen = withScreenStyle(Screen, {
  theme: ScreenTheme.light,
  headerTitleScreen: trKeys.ScanToLearn.SCAN,
  leftHeaderElements: HeaderElementPresetCombo.backButton,
  headerHideDismissOrPop: true,
});

const styles = StyleSheet.create({ camera: { flex: 1, backgroundColor: palette.blue } });
