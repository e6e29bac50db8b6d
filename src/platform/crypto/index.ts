import { getRandomBytes } from 'expo-crypto';
import { createRandomFunctions } from './core';

export { base64, decryptWithPassphrase, md5, signJws } from './core';

export const { rsaOaep256, uuid1, uuid4 } = createRandomFunctions(getRandomBytes);
