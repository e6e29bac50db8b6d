import { getRandomBytes } from 'expo-crypto';
import { withRandom } from './core';

export { base64, decryptWithPassphrase, md5, signJws } from './core';

export const { rsaOaep256, uuid1, uuid4 } = withRandom(getRandomBytes);
