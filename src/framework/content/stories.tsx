import { Text, View } from '@/platform/ui';
import { Page, Part } from '../storyParts';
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

const banner = (title: string, ground: string, more?: object) => ({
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
            banner('New denim', '#12213B', { Link: 'https://example.com/denim' }),
            banner('Over since 2020', '#6c6c6c', { endDate: '2020-01-01' }),
            banner('Made to last', '#227d74'),
          ],
        },
        'Banner-Bottom': { instances: [banner('Free returns', '#494949', { Link: 'vell://app/shop' })] },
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
const wide = { marginHorizontal: -16 };
const white = { borderColor: 'white' };
const dots = { paddingVertical: 12 };
const card = (title: string) => (
  <View style={{ height: 120, margin: 4, justifyContent: 'center', backgroundColor: '#e9e9e9' }}>
    <Text style={{ textAlign: 'center' }}>{title}</Text>
  </View>
);
const sizes = ['XS', 'S', 'M', 'L', 'XL'];

export const contentStories = {
  Banners: () => (
    <Page>
      <Part title="One on each page">
        <CMSBannerCarousel
          {...sampleContent}
          cmsProviderSlot="Banner-Top"
          carouselProps={{ showArrow: true, pageIndicatorStyle: dots, prevArrowStyle: white, nextArrowStyle: white }}
        />
      </Part>
      <Part title="One below the other">
        <CMSBannerStacked {...sampleContent} cmsProviderSlot="Banner-Top" imageContainerStyle={{ marginBottom: 8 }} />
      </Part>
    </Page>
  ),
  'Carousel of several items': () => (
    <Page>
      <Part title="Two on a page, with arrows">
        <MultiCarousel items={sizes} renderItem={card} showArrow pageIndicatorStyle={dots} />
      </Part>
      <Part title="The next page looks in">
        <MultiCarousel items={sizes} renderItem={card} itemsPerPage={1} peekSize={40} pageIndicatorStyle={dots} />
      </Part>
      <Part title="Both neighbours look in">
        <MultiCarousel
          items={sizes}
          renderItem={card}
          itemsPerPage={1}
          peekSize={40}
          centerMode
          pageIndicatorStyle={dots}
        />
      </Part>
      <Part title="Dots alone">
        <PageIndicator currentIndex={1} itemsCount={3} style={dots} dotActiveStyle={{ backgroundColor: '#227d74' }} />
      </Part>
    </Page>
  ),
  'Zoom carousel': () => (
    <Page>
      <View style={wide}>
        <ZoomCarousel images={photos} showThumbnails showArrow pageIndicatorStyle={dots} />
      </View>
      <Part title="Neighbours look in">
        <View style={wide}>
          <ZoomCarousel images={photos} centerMode peekSize={80} gapSize={8} hideZoomButton pageIndicatorStyle={dots} />
        </View>
      </Part>
    </Page>
  ),
  Feedback: () => (
    <Page>
      <CMSFeedback propertyId="catalogue" referrer="Catalogue" />
    </Page>
  ),
};
