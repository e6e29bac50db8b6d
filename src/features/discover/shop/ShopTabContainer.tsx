import { useEffect, useEffectEvent, useRef, useState } from 'react';
import type { ScreenProps } from '@/platform/navigation';
import { StyleSheet, View } from '@/platform/ui';
import type { NavigationLink } from '@/records/content';
import { actionCreators, useAppDispatch, useAppSelector } from '@/store';
import { getGlobalTargetParams, getTargetLocationContent, TargetLocation } from '@/store/personalisation';
import { WebViewWithActivity } from '@/ui/web';
import { UpcomingDrops } from '../drops/UpcomingDrops';
import { L2Carousel } from './L2Carousel';
import { L2Nav } from './L2Nav';
import { areL1CarouselsPending, hasACarousel } from './l1Carousels';
import { CategoryTypeCMS, followLink, getBackgroundImage } from './navigationLinks';
import { OverFlowOfItemsTopNavigationBar } from './OverFlowOfItemsTopNavigationBar';
import { getSelectedPersistedItemOrFirst, persistSelection } from './selection';

/**
 * The links from the Redux state. A selected department belongs to this array, and is no longer valid when other links
 * have loaded.
 */
type Links = { navLink?: NavigationLink[] };
type SelectedDepartment = Links & { index: number };

/** Leaves out links without a name, because shoppers could not see them. */
const getNamedLinks = (navLink: NavigationLink[] = []) => navLink.filter(({ link_text }) => link_text);

/** Returns the address if the link leads to a web page. The shop tab shows that page itself, below the bar. */
const getWebPageUrl = ({ _content_type_uid: type, custom_deep_link: custom }: NavigationLink) =>
  type === CategoryTypeCMS.DEEPLNK_CUSTOM && custom?.deep_link?.startsWith('https://') ? custom.deep_link : undefined;

const { EDITORIAL, EXPANDABLE } = CategoryTypeCMS;
const opensInShopTab = (link: NavigationLink) =>
  link._content_type_uid === EXPANDABLE || link._content_type_uid === EDITORIAL || getWebPageUrl(link) !== undefined;

/**
 * Selects the department that the shop tab shows: the choice of the shopper or of another screen, or else the
 * department of the last visit.
 */
function useSelectedDepartment(componentId: string, navLink?: NavigationLink[]) {
  const links = getNamedLinks(navLink);
  const l1Override = useAppSelector(({ cms }) => cms.l1Override);
  const [choice, setChoice] = useState<SelectedDepartment>();

  /**
   * A link to another screen does not change the selected department, so that the shopper sees it again after coming
   * back.
   */
  function choose(index: number) {
    const link = links[index];
    if (!link) return;
    if (!opensInShopTab(link)) return followLink(componentId, link);
    persistSelection(link);
    setChoice({ navLink, index });
  }

  useEffect(() => {
    let isCurrent = true;
    const links = getNamedLinks(navLink);
    getSelectedPersistedItemOrFirst(links.filter(opensInShopTab)).then((link) => {
      // A selection that the shopper has made in the meantime stays.
      if (isCurrent && link)
        setChoice((current) => (current?.navLink === navLink ? current : { navLink, index: links.indexOf(link) }));
    });
    return () => {
      isCurrent = false;
    };
  }, [navLink]);

  const applyOverride = useEffectEvent(() => {
    const index = links.findIndex(({ link_text }) => link_text === l1Override?.name);
    if (index >= 0) choose(index);
    else setChoice({ navLink, index: Math.max(0, links.findIndex(opensInShopTab)) });
  });
  const lastOverride = useRef(l1Override);
  useEffect(() => {
    if (lastOverride.current === l1Override) return;
    lastOverride.current = l1Override;
    applyOverride();
  }, [l1Override]);

  return { links, choice: choice?.navLink === navLink ? choice : undefined, choose };
}

/** Where the personalisation service wants the carousel: "top" or "bottom". With any other value it is hidden. */
function useCarouselPlacement() {
  const email = useAppSelector(({ user }) => user.data.uid ?? '');
  const isInAmerica = useAppSelector(({ baseStore }) => baseStore.data.country?.isocode === 'US');
  const [placement, setPlacement] = useState<string>();
  useEffect(() => {
    if (!isInAmerica) return;
    let isCurrent = true;
    const params = { ...getGlobalTargetParams(), email };
    const offer: { carouselLocation?: string } = {};
    getTargetLocationContent(TargetLocation.HomeScreen, offer, params).then(({ carouselLocation }) => {
      if (isCurrent) setPlacement(carouselLocation);
    });
    return () => {
      isCurrent = false;
    };
  }, [email, isInAmerica]);
  return isInAmerica ? placement : undefined;
}

export function ShopTabContainer({ componentId, navLink }: ScreenProps & Links) {
  const dispatch = useAppDispatch();
  const { links, choice, choose } = useSelectedDepartment(componentId, navLink);
  const placement = useCarouselPlacement();

  const link = choice && links[choice.index];
  useEffect(() => {
    if (link) actionCreators.cms.selectMainCategory(dispatch, link);
  }, [link, dispatch]);

  return (
    <View style={styles.page}>
      <OverFlowOfItemsTopNavigationBar navLink={links} selectedL1Index={choice?.index} onCategoryPress={choose} />
      {choice && link && (
        <DepartmentContent
          key={choice.index}
          componentId={componentId}
          link={link}
          index={choice.index}
          placement={placement}
        />
      )}
    </View>
  );
}

type ContentProps = ScreenProps & { link: NavigationLink; index: number; placement?: string };

function DepartmentContent({ componentId, link, index, placement }: ContentProps) {
  const { related_category_id: categoryId = '', child_links } = link;
  const products = useAppSelector(({ cms }) => cms.l1Carousels?.[categoryId]);
  const isLoading = useAppSelector((state) => hasACarousel(categoryId) && areL1CarouselsPending(state));
  if (link._content_type_uid === EDITORIAL) return <UpcomingDrops componentId={componentId} />;
  const url = getWebPageUrl(link);
  if (url) return <WebViewWithActivity url={url} />;
  if (!child_links) return null;

  const carousel = (products?.length || isLoading) && <L2Carousel componentId={componentId} products={products} />;
  return (
    <L2Nav
      componentId={componentId}
      navItems={child_links}
      navigationNumber={index}
      bgImage={getBackgroundImage(link)}
      header={placement === 'top' && carousel}
      footer={placement === 'bottom' && carousel}
    />
  );
}

const styles = StyleSheet.create({ page: { flex: 1 } });
