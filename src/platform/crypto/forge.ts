/** Loaded when first used: a start needs no ciphers. */
export function forge(): typeof import('node-forge') {
  // The whole library also speaks TLS and keeps certificates: half of it would be loaded for nothing.
  require('node-forge/lib/aes');
  require('node-forge/lib/hmac');
  require('node-forge/lib/md5');
  require('node-forge/lib/rsa');
  require('node-forge/lib/sha256');
  return require('node-forge/lib/forge');
}
