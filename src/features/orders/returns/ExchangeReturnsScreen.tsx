import { VellsClient } from '@/core/client';
import { freeReturnEnabled } from '@/core/featureFlags';
import { navShowModal } from '@/core/navigation';
import { SvgRes } from '@/design/resources';
import { trKeys, useTr } from '@/i18n';
import type { Props as ScreenInput } from '@/platform/navigation';
import { ScrollView, StyleSheet } from '@/platform/ui';
import { useAppSelector } from '@/store';
import { automation } from '@/ui/automation';
import { ScreenTheme, withScreenStyle, withScreenWrapper } from '@/ui/screen';
import { type ReturnEvent, trackExchangeReturns } from '../analytics';
import type { ReturnedOrder } from '../navigation';
import { getProductReturnUrls } from './getProductReturnUrls';
import { ReturnMethod, ReturnMethodsHeader } from './ReturnMethod';

const testIds = automation.id.HappyReturns;
const { ExchangeReturns: texts } = trKeys;

type Step = Parameters<typeof trackExchangeReturns>[1];

/**
 * Opens a page and reports the press to analytics. As soon as the page covers this screen, the step "close" is
 * reported, too.
 */
function openAndTrack(step: Step, event: ReturnEvent, name: string, passProps: ScreenInput, hasOrder = true) {
  trackExchangeReturns(event, step);
  const { order: _order, ...unnamed } = event;
  return navShowModal({ name, passProps }).then(
    () => trackExchangeReturns(hasOrder ? event : unnamed, 'close'),
    () => {},
  );
}

/**
 * The ways to return or exchange products. Without an order, this is general information for shoppers who want to know
 * it before they buy.
 */
function ExchangeReturns({ code, email, returnLink }: ReturnedOrder) {
  const tr = useTr();
  const isFree = useAppSelector(freeReturnEnabled);
  const country = useAppSelector(() => VellsClient.getInstance().getAppCountry());
  const services = getProductReturnUrls({ code, email, returnLink }, tr);
  const hasAll = country !== 'CA';

  function openPage(step: Step, event: ReturnEvent, url: string, hasOrder?: boolean) {
    const page = { url, headerTitle: tr.string(trKeys.Returns.RETURNS_AND_EXCHANGES) };
    return openAndTrack(step, event, 'WebViewScreen', page, hasOrder);
  }
  const policy = (section: ReturnEvent['section']) => () => openPage('policy', { section, email }, services.policy);

  const stores = (section: ReturnEvent['section']) => (
    <ReturnMethod
      key={`stores-${section}`}
      title={texts.STORE_RETURNS_TITLE}
      perks={[
        texts.STORE_RETURNS_PERK_PROCESSING_FEE,
        texts.STORE_RETURNS_PERK_NO_WAIT,
        texts.STORE_RETURNS_PERK_STAFF_ASSIST,
      ]}
      button={texts.STORE_RETURNS_BUTTON_TITLE}
      ids={
        section === 'returns'
          ? { title: testIds.StoreReturnsHeader, perks: testIds.StoreReturnsPerks, button: testIds.StoreReturnsButton }
          : {
              title: testIds.StoreExchangesHeader,
              perks: testIds.StoreExchangesPerks,
              button: testIds.StoreExchangesButton,
            }
      }
      onPress={() => {
        const search = { headerTitle: tr.string(texts.FIND_A_STORE_HEADER), isExchangeReturns: true };
        return openAndTrack("at vell's stores", { section, email, order: code }, 'SelectStoreScreen', search);
      }}
    />
  );
  const mailedBack = (
    <ReturnMethod
      key="mail"
      title={texts.MAIL_RETURNS_TITLE}
      perks={[
        isFree && country === 'US' ? texts.MAIL_RETURNS_PERK_SHIP_FREE : texts.MAIL_RETURNS_PERK_SHIP_FEE,
        texts.MAIL_RETURNS_PERK_SELF_PACK,
        texts.MAIL_RETURNS_PERK_REFUND,
      ]}
      button={texts.MAIL_RETURNS_BUTTON_TITLE}
      ids={{ title: testIds.MailSubHeader, perks: testIds.MailPerks, button: testIds.MailReturnButton }}
      onPress={() => openPage('by mail', { section: 'returns', email, order: code }, services.mail)}
    />
  );
  const dropOff = (
    <ReturnMethod
      key="drop-off"
      title={texts.HAPPY_RETURNS_TITLE}
      logo={SvgRes.HappyReturnsLogo}
      perks={[
        texts.HAPPY_RETURNS_PERK_FREE,
        texts.HAPPY_RETURNS_PERK_LOCATION,
        texts.HAPPY_RETURNS_PERK_REFUND,
        texts.HAPPY_RETURNS_PERK_NO_WASTE,
      ]}
      isPreferred
      button={texts.HAPPY_RETURNS_BUTTON_TITLE}
      ids={{ title: testIds.SubHeader, perks: testIds.Perks, button: testIds.ReturnBarButton }}
      onPress={() => openPage('via happy returns', { section: 'returns', email, order: code }, services.dropOff, false)}
    />
  );

  return (
    <ScrollView contentContainerStyle={styles.content}>
      <ReturnMethodsHeader
        title={texts.EASY_RETURN_TITLE}
        text={texts.EASY_RETURN_TEXT}
        link={texts.EASY_RETURN_LINK_TEXT}
        ids={{ title: testIds.EasyReturnsTitle, text: testIds.EasyReturnsText, link: testIds.ReturnsPolicyLink }}
        onPress={policy('returns')}
      />
      {hasAll ? [dropOff, stores('returns'), mailedBack] : [mailedBack, stores('returns')]}
      {hasAll && (
        <>
          <ReturnMethodsHeader
            title={texts.EASY_EXCHANGES_TITLE}
            text={texts.EASY_EXCHANGES_TEXT}
            link={texts.EASY_EXCHANGES_LINK_TEXT}
            ids={{
              title: testIds.EasyExchangesTitle,
              text: testIds.EasyExchangesText,
              link: testIds.ExchangesPolicyLink,
            }}
            onPress={policy('exchanges')}
          />
          <ReturnMethod
            title={texts.MAIL_RETURNS_TITLE}
            perks={[
              texts.MAIL_EXCHANGES_PERK_SHIP_FEE,
              texts.MAIL_EXCHANGES_PERK_SELF_PACK,
              texts.MAIL_EXCHANGES_PERK_REFUND,
            ]}
            button={texts.MAIL_RETURNS_BUTTON_TITLE}
            ids={{
              title: testIds.MailExchangesSubHeader,
              perks: testIds.MailExchangesPerks,
              button: testIds.MailExchangesButton,
            }}
            onPress={() => openPage('by mail', { section: 'exchanges', email, order: code }, services.mail)}
          />
          {stores('exchanges')}
        </>
      )}
    </ScrollView>
  );
}

export const ExchangeReturnsScreen = withScreenStyle(withScreenWrapper(ExchangeReturns), {
  theme: ScreenTheme.light,
  headerTitleScreen: trKeys.Returns.RETURNS_AND_EXCHANGES,
});

const styles = StyleSheet.create({ content: { alignItems: 'center', gap: 24, padding: 24 } });
