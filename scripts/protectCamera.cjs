// If the app may use the camera, Android's web view would give it to every web page without asking the shopper. So this
// script changes the code of the web view.
const { readFileSync, rmSync, writeFileSync } = require('node:fs');

const file = require.resolve(
  'react-native-webview/android/src/main/java/com/reactnativecommunity/webview/RNCWebChromeClient.java',
);
const grant = 'androidPermission = Manifest.permission.CAMERA;';
const refuse = 'continue; // Pages get no camera.';

const code = readFileSync(file, 'utf8');
if (!code.includes(refuse)) {
  if (!code.includes(grant)) {
    throw new Error(
      `The web view has a new version of ${file}. Find where it gives web pages the camera, and name that line in scripts/protectCamera.cjs.`,
    );
  }
  // The installed file may be a hard link that other projects share, so it must be replaced and not changed.
  rmSync(file);
  writeFileSync(file, code.replace(grant, refuse));
}
