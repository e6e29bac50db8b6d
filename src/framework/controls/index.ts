export { MoreText } from './MoreText';
