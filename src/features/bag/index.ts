export { trackAddItemToCart } from './analytics';
