export { ExtendedFlatList, useFlatList } from './ExtendedFlatList';
export { ScrollViewport, useViewport } from './ScrollViewport';
export { Video, type VideoProps } from './Video';
