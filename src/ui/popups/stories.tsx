import { Page, type StoryGroup } from '@/design/stories/page';
import { CTAButton, CTAButtonPreset } from '@/ui/controls';
import { ToastNotification } from '@/ui/toast';
import {
  showBottomOverlay,
  showConfirmPopup,
  showErrorPopup,
  showOrderCancelPopup,
  showQtySelectPopup,
  showScanToLearnErrorPopup,
  showScanToLearnPopup,
} from './popups';

const confirmationProps = {
  message: 'Remove this item?',
  subMessage: '501 Original, 32 × 32',
  description: 'It stays among your favourites.',
  showCancelIcon: true,
};
const noticeProps = {
  title: 'Your bag has changed',
  message: 'Two items are sold out and were removed.',
  positiveButtonTitle: 'Back to bag',
  negativeButtonTitle: 'Find similar',
  negativeButton: () => {},
};

const popupOpeners: Record<string, () => unknown> = {
  'Error notice': () => showErrorPopup({ uiMessage: 'You seem to be offline. Check your connection and try again.' }),
  Question: () => showConfirmPopup(),
  'Question with details': () => showConfirmPopup(confirmationProps),
  'Notice with two ways on': () => showBottomOverlay(noticeProps),
  Quantity: () => showQtySelectPopup(2, 6),
  'Order cancellation': () => showOrderCancelPopup({ orderHistory: { guid: '1' }, email: 'ann@vell.localhost' }),
  'Scan to start': () => showScanToLearnPopup(),
  'Unknown barcode': () => showScanToLearnErrorPopup(),
  Toast: () => ToastNotification('Promo applied.'),
  'Toast of a failure': () => ToastNotification('This promo code has expired.', 'negative'),
};

const openPopup = async (show: () => unknown) => {
  try {
    await show();
  } catch {
    // A popup that is cancelled rejects. That is no error here.
  }
};

export const popupStories: StoryGroup = {
  title: 'Popups and toasts',
  stories: {
    'Everything that opens': () => (
      <Page>
        {Object.entries(popupOpeners).map(([name, show]) => (
          <CTAButton
            key={name}
            preset={CTAButtonPreset.secondary}
            title={name}
            onDebouncedPress={() => openPopup(show)}
          />
        ))}
      </Page>
    ),
  },
};
