export { ScrollView } from 'react-native';

/** The props that make a list scroll like `ScrollView`. */
export const listScrolling = {};
