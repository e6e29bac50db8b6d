export { ScrollView } from 'react-native';

/** Props that make lists scroll with this `ScrollView`. Phones need none, because their lists already do so. */
export const listScrollProps = {};
