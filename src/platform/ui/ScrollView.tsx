export { ScrollView } from 'react-native';

/** What a list needs so that it scrolls like `ScrollView`. */
export const listScrolling = {};
