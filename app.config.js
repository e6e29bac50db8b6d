const { withNativeProject } = require('./scripts/nativeProject.cjs');

/** Lists the four files of a font family in Android's format. */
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
  // Web pages inside the app refer to these files by name.
  fonts: ['./assets/fonts/Interstate-Regular.otf', './assets/fonts/Arial.ttf'],
  // With only the files above, Android would show bold text in another font, so each family lists all its faces.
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
      NSPrivacyTrackingDomains: process.env.IOS_TRACKING_DOMAINS?.match(/[^,\s]+/g) ?? [],
    },
  },
  // The script engine of `npm run phone` is older than those of real phones and needs newer syntax translated.
  ...(process.env.OLDER_ENGINE && { jsEngine: 'jsc' }),
  plugins: [
    ...config.plugins,
    ['expo-font', fonts],
    // All languages of the shop run from left to right. On Arabic and Hebrew phones, Android would mirror the screens.
    ['expo-localization', { supportsRTL: false }],
    // The key comes from the build machine. With a wrong key the map stays empty, but with an empty one it crashes.
    ['react-native-maps', { androidGoogleMapsApiKey: process.env.ANDROID_MAPS_KEY || 'missing' }],
    withNativeProject,
  ],
});
