export { ScrollView } from 'react-native';

/** Props that make lists scroll with this `ScrollView`. Lists on phones already do so. */
export const listScrollProps = {};
