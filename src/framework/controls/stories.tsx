import { useState } from 'react';
import { ignore } from '@/core/ignore';
import { Text, View } from '@/platform/ui';
import { Button } from '../Button';
import { sampleContent } from '../content/stories';
import { pictures } from '../pictures';
import { Page, StorySection } from '../storyParts';
import {
  ModalHalfScreen,
  ModalHalfScreenPosition,
  MoreText,
  NavArrow,
  NestingButtons,
  PayPalCheckoutButton,
  RadioButtonLine,
  RefineActionBar,
  SearchBar,
  SearchModal,
  SearchScreen,
  SelectableList,
  Selector,
  ShareButton,
  Shelf,
  TabbedContainer,
  ToggleButton,
  TooltipDisplay,
  Totals,
} from '.';

const products = ['Slim jeans', 'Straight jeans', 'Jean jacket', 'Linen shirt', 'Denim shirt'].map((title) => ({
  title,
}));
const findProducts = (typed: string) =>
  products.filter(({ title }) => title.toLowerCase().includes(typed.toLowerCase()));

function Search() {
  const [typed, setTyped] = useState('');
  return (
    <SearchScreen
      results={typed ? findProducts(typed) : undefined}
      onInputChange={setTyped}
      onInputSubmit={() => setTyped('')}
      onResultPress={() => setTyped('')}
      searchBarProps={{ placeholder: 'Try “jean”', shouldClearOnSubmit: true }}
      renderNoResults={() => <Text style={{ padding: 15 }}>What you search for stays here.</Text>}
    />
  );
}

function SearchInModalExample() {
  const [isOpen, setOpen] = useState(false);
  return (
    <>
      <Button title="Search in a modal" onPress={() => setOpen(true)} />
      <SearchModal visible={isOpen} onClose={() => setOpen(false)} searchBarProps={{ showCancel: true }} />
    </>
  );
}

const sizes = ['Small', 'Medium', 'Large'].map((title) => ({ id: title, title }));
const countries = [
  'Austria',
  'Belgium',
  'Denmark',
  'France',
  'Germany',
  'Italy',
  'Norway',
  'Poland',
  'Spain',
  'Sweden',
].map((label) => ({ label, value: label, disabled: label === 'Norway' }));

function Selectors() {
  const [country, setCountry] = useState<string>();
  const [size, setSize] = useState('Medium');
  const [applied, setApplied] = useState('Small');
  return (
    <Page>
      <StorySection title="Selector">
        <Selector
          items={countries}
          selectedValue={country}
          onValueChange={setCountry}
          title="Country"
          placeholder="Choose a country"
        />
      </StorySection>
      <StorySection title="Chosen at once">
        <SelectableList items={sizes} selectedId={size} onChange={({ id }) => setSize(id)} />
      </StorySection>
      <StorySection title={`Chosen by a button: ${applied}`}>
        <SelectableList
          items={sizes}
          selectedId={applied}
          onChange={({ id }) => setApplied(id)}
          applyButton
          style={{ minHeight: 240 }}
        />
      </StorySection>
    </Page>
  );
}

function SheetsExample() {
  const [position, setPosition] = useState<ModalHalfScreenPosition>();
  const [isOpen, setOpen] = useState(false);
  const close = () => setOpen(false);
  return (
    <Page>
      {Object.entries(ModalHalfScreenPosition).map(([name, place]) => (
        <Button
          key={name}
          title={name}
          light
          onPress={() => {
            setPosition(place);
            setOpen(true);
          }}
        />
      ))}
      <ModalHalfScreen accessibilityLabel="Sheet" visible={isOpen} position={position} onRequestClose={close}>
        <View style={{ padding: 16, gap: 16 }}>
          <Text>A press beside the sheet closes it.</Text>
          <Button title="Done" onPress={close} />
        </View>
      </ModalHalfScreen>
    </Page>
  );
}

const tooltipStyle = { position: 'relative', alignSelf: 'flex-start', marginBottom: 8 } as const;

function ChoicesExample() {
  const [delivery, setDelivery] = useState('home');
  return (
    <Page>
      <StorySection title="Radio lines">
        <View role="radiogroup" accessibilityLabel="Delivery">
          <RadioButtonLine
            text="delivery to your home"
            label={<Text>$5</Text>}
            active={delivery === 'home'}
            activeOpacity={0.5}
            onPress={() => setDelivery('home')}
          />
          <RadioButtonLine
            text="pick up in store"
            label={<Text>Free</Text>}
            active={delivery === 'store'}
            activeOpacity={0.5}
            onPress={() => setDelivery('store')}
          />
        </View>
      </StorySection>
      <StorySection title="Switches">
        <View style={{ flexDirection: 'row', gap: 16 }}>
          <ToggleButton state accessibilityLabel="News by mail" containerInactiveColor="#adadad" />
          <ToggleButton accessibilityLabel="News by phone" containerInactiveColor="#adadad" />
          <ToggleButton accessibilityLabel="News by post" containerInactiveColor="#adadad" disableAnimation />
        </View>
      </StorySection>
      <StorySection title="Tabs">
        <TabbedContainer
          tabs={['Details', 'Care'].map((title) => ({
            tab: <Text style={{ padding: 12, textAlign: 'center', color: '#6c6c6c' }}>{title}</Text>,
            activeTab: (
              <Text style={{ padding: 12, textAlign: 'center', fontWeight: 'bold', borderBottomWidth: 2 }}>
                {title}
              </Text>
            ),
            renderContent: () => (
              <Text style={{ paddingVertical: 16 }}>
                {title === 'Care' ? 'Wash cold, dry on the line.' : 'Cotton, woven for a long life.'}
              </Text>
            ),
          }))}
        />
      </StorySection>
      <StorySection title="Tooltips">
        <TooltipDisplay show positionY="bottom" positionX="left" style={tooltipStyle}>
          <Text>The arrow points down.</Text>
        </TooltipDisplay>
        <TooltipDisplay show positionY="top" positionX="right" style={tooltipStyle}>
          <Text>The arrow points up.</Text>
        </TooltipDisplay>
      </StorySection>
    </Page>
  );
}

const buttons = ['Add to bag', 'Save for later', 'Find in store', 'Share'].map((title) => ({
  title,
  onPress: ignore,
}));
const longText =
  'We wove this denim on old looms, washed it with little water and sewed it with strong thread. It fades as you wear it, and no two pairs look alike after a year.';
const createDollarPrice = (value: number) => ({ value, currencyCode: 'USD' });

export const controlStories = {
  'Search fields': () => (
    <Page>
      <StorySection title="Cancel shows while one types">
        <SearchBar placeholder="Search" showCancel showSearchIcon searchIcon={pictures.search} onSubmit={ignore} />
      </StorySection>
      <StorySection title="With everything">
        <SearchBar
          initialValue="jeans"
          showCancel="left"
          cancelButtonAlwaysVisible
          showLocator
          locateIcon={require('../../../assets/pictures/location.png')}
          showRightBtnIcon
          rightBtnIcon={pictures.search}
          rightBtnStyle={{ paddingHorizontal: 10 }}
          rightBtnIconStyle={{ width: 20, height: 20 }}
          clearButtonMode="always"
          onSubmit={ignore}
        />
      </StorySection>
      <SearchInModalExample />
    </Page>
  ),
  'Search screen': () => <Search />,
  Selectors: () => <Selectors />,
  'Half-screen sheets': () => <SheetsExample />,
  'Choices and tooltips': () => <ChoicesExample />,
  'Buttons and bars': () => (
    <Page>
      <StorySection title="Up to three stand side by side, more in a sheet">
        <NestingButtons buttonsProps={buttons.slice(0, 3)} containerStyle={{ flexDirection: 'row' }} />
        <NestingButtons buttonsProps={buttons} showMoreTitle="More" modalTitle="What next?" />
      </StorySection>
      <StorySection title="Filter and sort">
        <RefineActionBar
          onFilterPress={ignore}
          onSortPress={ignore}
          filterButtonStyle={{ borderWidth: 1 }}
          sortButtonStyle={{ borderWidth: 1 }}
        />
      </StorySection>
      <StorySection title="Wallet">
        {(['gold', 'blue', 'silver', 'black'] as const).map((theme, at) => (
          <PayPalCheckoutButton
            key={theme}
            theme={theme}
            shape={at % 2 ? 'pill' : 'rect'}
            tagLine={at ? '' : undefined}
          />
        ))}
      </StorySection>
      <StorySection title="Share, and a way on">
        <View style={{ flexDirection: 'row', alignItems: 'center', gap: 32 }}>
          <ShareButton content={{ message: 'Look at these jeans', url: 'https://example.com/jeans' }} />
          <NavArrow />
          <NavArrow width={16} height={24} color="#227d74" strokeWidth={3} />
        </View>
      </StorySection>
    </Page>
  ),
  'Texts, totals and a shelf': () => (
    <Page>
      <StorySection title="The rest on demand">
        <MoreText text={longText} numberOfCharacters={80} />
        <MoreText text={longText} numberOfCharacters={80} format="inward" />
        <MoreText text="Short enough." numberOfCharacters={80} />
      </StorySection>
      <StorySection title="Totals">
        <Totals
          totals={[
            { keyName: 'Subtotal', value: createDollarPrice(118) },
            { keyName: 'Shipping', value: 'Free' },
            {
              keyName: <Text style={{ fontWeight: 'bold' }}>Total</Text>,
              value: createDollarPrice(118),
              valueStyle: { fontWeight: 'bold' },
            },
          ]}
        />
      </StorySection>
      <StorySection title="A shelf between banners">
        <Shelf provider={sampleContent.cmsProviderManagementConfig} group="Home" carouselHeight={165}>
          <Text style={{ padding: 16, textAlign: 'center' }}>What the shelf holds</Text>
        </Shelf>
      </StorySection>
    </Page>
  ),
};
