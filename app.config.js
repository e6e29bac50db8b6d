const { withNativeProject } = require('./scripts/nativeProject.cjs');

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

module.exports = ({ config }) => ({
  ...config,
  ios: {
    ...config.ios,
    privacyManifests: {
      ...config.ios?.privacyManifests,
      // An iPhone blocks these domains until the shopper allows tracking.
      NSPrivacyTrackingDomains: process.env.IOS_TRACKING_DOMAINS?.split(',') ?? [],
    },
  },
  // The engine that `phone` runs the app in is older than the phones' own: this translates what it can't read.
  ...(process.env.OLDER_ENGINE && { jsEngine: 'jsc' }),
  plugins: [
    ...config.plugins,
    ['expo-font', fonts],
    // The shop's languages all run from left to right. On a phone in Arabic or Hebrew, Android would mirror its pages.
    ['expo-localization', { supportsRTL: false }],
    // The key belongs to the build machine. Without one the map stays empty; without any text it crashes.
    ['react-native-maps', { androidGoogleMapsApiKey: process.env.ANDROID_MAPS_KEY ?? 'missing' }],
    withNativeProject,
  ],
});
