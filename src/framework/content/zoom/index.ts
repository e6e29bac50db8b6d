export { initialWindowMetrics, SafeAreaProvider, SafeAreaView, useSafeAreaInsets } from '@/platform/ui';
export { ZoomCarousel } from './ZoomCarousel';
export { ZoomCarouselItem } from './ZoomCarouselItem';
export { ZoomImages } from './ZoomImages';
