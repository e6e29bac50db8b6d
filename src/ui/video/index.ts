export { ExtendedFlatList } from './ExtendedFlatList';
export { ScrollViewport } from './ScrollViewport';
export { Video } from './Video';
