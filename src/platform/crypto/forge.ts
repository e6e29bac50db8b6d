// The whole library also speaks TLS and keeps certificates: half of it would be loaded for nothing.
const forge: typeof import('node-forge') = require('node-forge/lib/forge');
require('node-forge/lib/aes');
require('node-forge/lib/hmac');
require('node-forge/lib/md5');
require('node-forge/lib/rsa');
require('node-forge/lib/sha256');

export { forge };
