const { withNativeProject } = require('./scripts/nativeProject.cjs');

const { ANDROID_MAPS_KEY, EXPO_PUBLIC_LINK_DOMAIN, EXPO_PUBLIC_API_DOMAIN } = process.env;

/** The files of a family that has four faces, as Android wants them told. */
const family = (fontFamily, folder, name) => ({
  fontFamily,
  fontDefinitions: ['400Regular', '700Bold', '400Regular_Italic', '700Bold_Italic'].map((face) => ({
    path: `./node_modules/@expo-google-fonts/${folder}/${face}/${name}_${face}.ttf`,
    weight: Number.parseInt(face, 10),
    style: face.endsWith('Italic') ? 'italic' : 'normal',
  })),
});

const overpass = './node_modules/@expo-google-fonts/overpass/400Regular/Overpass_400Regular.ttf';

const fonts = {
  // Web pages inside the app name these files.
  fonts: ['./assets/fonts/Interstate-Regular.otf', './assets/fonts/Arial.ttf'],
  // Because of the files Android takes the families for complete, and would write what is bold in a font of its own.
  android: {
    fonts: [
      family('Arial', 'arimo', 'Arimo'),
      family('Courier', 'courier-prime', 'CourierPrime'),
      { fontFamily: 'Interstate-Regular', fontDefinitions: [400, 700].map((weight) => ({ path: overpass, weight })) },
    ],
  },
};

module.exports = ({ config }) => {
  const { ios, android } = config;
  // Both systems hand links of this host to the app alone, once its site names the app.
  if (EXPO_PUBLIC_LINK_DOMAIN) {
    ios.associatedDomains = [`applinks:${EXPO_PUBLIC_LINK_DOMAIN}`];
    android.intentFilters.push({
      action: 'VIEW',
      autoVerify: true,
      category: ['BROWSABLE', 'DEFAULT'],
      data: [{ scheme: 'https', host: EXPO_PUBLIC_LINK_DOMAIN }],
    });
  }
  // A build for trying the app out finds the back end on a computer nearby, which speaks plain http.
  if (!EXPO_PUBLIC_API_DOMAIN) ios.infoPlist.NSAppTransportSecurity.NSAllowsLocalNetworking = true;
  return {
    ...config,
    plugins: [
      ...config.plugins,
      ['expo-font', fonts],
      // The key belongs to the build machine. Without one the map stays empty; without any text it crashes.
      ['react-native-maps', { androidGoogleMapsApiKey: ANDROID_MAPS_KEY ?? 'missing' }],
      withNativeProject,
    ],
  };
};
