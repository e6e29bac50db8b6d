import { useEffect, useEffectEvent, useState } from 'react';
import { ignore } from '@/core/ignore';
import { requestNotificationPermission } from '@/core/permissions';
import { typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { appState } from '@/platform/device';
import { links } from '@/platform/links';
import { permissions } from '@/platform/permissions';
import { StyleSheet, Text, View } from '@/platform/ui';
import { sendAnalyticsForAllowNotification } from '@/store/checkoutEvents';
import { automation } from '@/ui/automation';
import { CTAButton, CTAButtonPreset, Touchable } from '@/ui/controls';
import { showErrorPopup } from '@/ui/popups';

const testIds = automation.id.OrderConfirmationDetails;
const texts = trKeys.OrderConfirmation;

type Status = Awaited<ReturnType<typeof permissions.check>>;

/**
 * Checks the permission again whenever the shopper returns to the app, because the shopper may have changed it in the
 * phone's settings. The status is undefined until the first check has ended.
 */
function useNotificationStatus() {
  const [status, setStatus] = useState<Status>();
  const check = () => permissions.check('notifications').then(setStatus, ignore);
  const checkInEffect = useEffectEvent(check);
  useEffect(() => {
    void checkInEffect();
    const sub = appState.onChange((turned) => {
      if (turned === 'active') void checkInEffect();
    });
    return () => sub.remove();
  }, []);
  return { status, check };
}

/**
 * Offers notifications about the order. If the phone blocks them, this shows a link to the phone's settings instead.
 */
export function AllowNotification() {
  const tr = useTr();
  const { status, check } = useNotificationStatus();

  function ask() {
    sendAnalyticsForAllowNotification();
    return requestNotificationPermission().then(check);
  }
  const openSettings = () => links.openAppSettings().catch(showErrorPopup);

  if (status === undefined) return null;
  if (status === 'denied') {
    const button = tr.string(texts.ALLOW_NOTIFICATION);
    return (
      <View style={styles.offer}>
        <Text style={styles.text} testID={testIds.EnablePushNotification}>
          {tr.string(texts.ENABLE_PUSH_NOTIFICATION)}
        </Text>
        <CTAButton
          preset={CTAButtonPreset.primary}
          title={button}
          automationId={testIds.PurchaseHistoryCTA}
          style={styles.button}
          onDebouncedPress={ask}
        />
      </View>
    );
  }
  if (status !== 'blocked')
    return (
      <Text style={styles.text} testID={testIds.PushEnableCaption}>
        {tr.string(texts.PUSH_NOTIFICATION_ENABLED)}
      </Text>
    );
  return (
    <Touchable role="link" onPress={openSettings}>
      <Text style={styles.text} testID={testIds.PushDisablePrefix}>
        {tr.string(texts.PUSH_NOTIFICATIONS_DISABLE_PREFIX)}
        <Text style={styles.link} testID={testIds.PushDisable}>
          {tr.string(texts.PUSH_NOTIFICATIONS_DISABLE)}
        </Text>
        <Text testID={testIds.PushDisableSufix}>{tr.string(texts.PUSH_NOTIFICATIONS_DISABLE_SUFIX)}</Text>
      </Text>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  offer: { alignItems: 'center', gap: 22 },
  text: { ...typography.meta, textAlign: 'center' },
  link: { textDecorationLine: 'underline' },
  button: { width: 263 },
});
