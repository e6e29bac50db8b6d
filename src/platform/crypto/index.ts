import { getRandomBytes } from 'expo-crypto';
import { withRandom } from './core';

export { aesPassphrase, base64, jws, md5 } from './core';

export const { rsaOaep256, uuid1, uuid4 } = withRandom(getRandomBytes);
