/** Loads `node-forge` at the first call, and not when the app starts. */
export function loadForge(): typeof import('node-forge') {
  // Loads only these modules, because half of the library is for TLS and certificates, which the app does not need.
  require('node-forge/lib/aes');
  require('node-forge/lib/hmac');
  require('node-forge/lib/md5');
  require('node-forge/lib/sha256');
  return require('node-forge/lib/forge');
}

/**
 * Returns `node-forge` with the module for RSA keys. This module takes longest to load, and only card payments need it.
 */
export function loadForgeWithRsa(): typeof import('node-forge') {
  require('node-forge/lib/rsa');
  return loadForge();
}
