import type { ReactNode } from 'react';
import { trKeys, useTr } from '@/i18n';
import { ScrollView, Text, View } from '@/platform/ui';
import { automation } from '@/ui/automation';
import { CloseButton, CTAButton, CTAButtonPreset } from '@/ui/controls';
import type { Dismiss } from './contents';
import { ConfirmPopupStyles as styles } from './styles';

type Props = {
  message?: string;
  subMessage?: string;
  description?: ReactNode;
  confirmText?: string;
  cancelText?: string;
  showCancelIcon?: boolean;
  dismiss: Dismiss<boolean>;
};

export function ConfirmPopup({ message, subMessage, description, showCancelIcon = false, dismiss, ...texts }: Props) {
  const tr = useTr();
  const confirmText = texts.confirmText || tr.string(trKeys.Common.CONFIRM);
  const cancelText = texts.cancelText || tr.string(trKeys.Common.CANCEL);
  const answer = (value: boolean) => () => dismiss({ completed: true, value });
  const header = showCancelIcon ? styles.messageContainerWithX : styles.messageContainer;

  return (
    <>
      <View style={subMessage ? styles.messageSubtitleContainer : header}>
        <Text role="heading" style={styles.message} testID={automation.id.PopUpModal.ConfirmationText}>
          {message || tr.string(trKeys.Common.CONFIRM_CANCEL_DEFAULT)}
        </Text>
        {Boolean(subMessage) && (
          <Text style={styles.subMessage} testID={automation.id.PopUpModal.SubConfirmationText}>
            {subMessage}
          </Text>
        )}
      </View>
      {showCancelIcon && (
        <View style={styles.closeIcon}>
          <CloseButton onDebouncedPress={answer(false)} />
        </View>
      )}
      {typeof description === 'string' ? (
        <ScrollView style={styles.description} alwaysBounceVertical={false}>
          <View style={styles.descriptionContainer}>
            <Text style={styles.descriptionText}>{description}</Text>
          </View>
        </ScrollView>
      ) : (
        description
      )}
      <View style={styles.buttons}>
        <CTAButton
          preset={CTAButtonPreset.primary}
          title={confirmText}
          automationId={automation.id.PopUpModal.ConfirmButton}
          onDebouncedPress={answer(true)}
        />
        <CTAButton
          preset={CTAButtonPreset.secondary}
          title={cancelText}
          automationId={automation.id.PopUpModal.CancleButton}
          onDebouncedPress={answer(false)}
        />
      </View>
    </>
  );
}
