import { Text, View } from '@/platform/ui';
import { Page, StorySection } from '../storyParts';
import {
  CMSBannerCarousel,
  CMSBannerStacked,
  CMSFeedback,
  ContentManagementSystemEnvironment,
  CoreContentManagementSystemProvider,
  MultiCarousel,
  PageIndicator,
  ZoomCarousel,
} from '.';

const photos = [
  { src: require('../../../assets/framework/samples/jacket.jpg') },
  { src: require('../../../assets/framework/samples/jeans.jpg') },
  { src: require('../../../assets/framework/samples/shirt.jpg') },
  { src: require('../../../assets/framework/samples/sneakers.jpg') },
];

const createBanner = (title: string, ground: string, more?: object) => ({
  Title: title,
  Image: {
    path: `data:image/svg+xml,${encodeURIComponent(
      `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 780 360"><rect width="780" height="360" fill="${ground}"/><text x="390" y="200" text-anchor="middle" font-family="Arial" font-size="56" font-weight="bold" fill="white">${title}</text></svg>`,
    )}`,
    width: 780,
    height: 360,
  },
  ...more,
});

/** Returns sample content, because the real service has none for the component catalogue. */
class SampleProvider extends CoreContentManagementSystemProvider {
  override pullContent = async () => ({
    data: {
      Home: {
        'Banner-Top': {
          instances: [
            createBanner('New denim', '#12213B', { Link: 'https://example.com/denim' }),
            createBanner('Over since 2020', '#6c6c6c', { endDate: '2020-01-01' }),
            createBanner('Made to last', '#227d74'),
          ],
        },
        'Banner-Bottom': { instances: [createBanner('Free returns', '#494949', { Link: 'vell://app/shop' })] },
      },
    },
  });
}

export const sampleContent = {
  cmsProviderManagementConfig: new SampleProvider({
    propertyId: 'catalogue',
    environment: ContentManagementSystemEnvironment.NONE,
  }),
  cmsProviderGroup: 'Home',
};

/** Removes the page's margin, because the gallery is as wide as the window. */
const fullWidthStyle = { marginHorizontal: -16 };
const whiteBorderStyle = { borderColor: 'white' };
const dotsStyle = { paddingVertical: 12 };
const renderCard = (title: string) => (
  <View style={{ height: 120, margin: 4, justifyContent: 'center', backgroundColor: '#e9e9e9' }}>
    <Text style={{ textAlign: 'center' }}>{title}</Text>
  </View>
);
const sizes = ['XS', 'S', 'M', 'L', 'XL'];

export const contentStories = {
  Banners: () => (
    <Page>
      <StorySection title="One on each page">
        <CMSBannerCarousel
          {...sampleContent}
          cmsProviderSlot="Banner-Top"
          carouselProps={{
            showArrow: true,
            pageIndicatorStyle: dotsStyle,
            prevArrowStyle: whiteBorderStyle,
            nextArrowStyle: whiteBorderStyle,
          }}
        />
      </StorySection>
      <StorySection title="One below the other">
        <CMSBannerStacked {...sampleContent} cmsProviderSlot="Banner-Top" imageContainerStyle={{ marginBottom: 8 }} />
      </StorySection>
    </Page>
  ),
  'Carousel of several items': () => (
    <Page>
      <StorySection title="Two on a page, with arrows">
        <MultiCarousel items={sizes} renderItem={renderCard} showArrow pageIndicatorStyle={dotsStyle} />
      </StorySection>
      <StorySection title="The next page looks in">
        <MultiCarousel
          items={sizes}
          renderItem={renderCard}
          itemsPerPage={1}
          peekSize={40}
          pageIndicatorStyle={dotsStyle}
        />
      </StorySection>
      <StorySection title="Both neighbours look in">
        <MultiCarousel
          items={sizes}
          renderItem={renderCard}
          itemsPerPage={1}
          peekSize={40}
          centerMode
          pageIndicatorStyle={dotsStyle}
        />
      </StorySection>
      <StorySection title="Dots alone">
        <PageIndicator
          currentIndex={1}
          itemsCount={3}
          style={dotsStyle}
          dotActiveStyle={{ backgroundColor: '#227d74' }}
        />
      </StorySection>
    </Page>
  ),
  'Zoom carousel': () => (
    <Page>
      <View style={fullWidthStyle}>
        <ZoomCarousel images={photos} showThumbnails showArrow pageIndicatorStyle={dotsStyle} />
      </View>
      <StorySection title="Neighbours look in">
        <View style={fullWidthStyle}>
          <ZoomCarousel
            images={photos}
            centerMode
            peekSize={80}
            gapSize={8}
            hideZoomButton
            pageIndicatorStyle={dotsStyle}
          />
        </View>
      </StorySection>
    </Page>
  ),
  Feedback: () => (
    <Page>
      <CMSFeedback propertyId="catalogue" referrer="Catalogue" />
    </Page>
  ),
};
