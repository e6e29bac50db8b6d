// The key of Android's maps belongs to the build machine. Without one the map stays empty; without any text it crashes.
const androidGoogleMapsApiKey = process.env.ANDROID_MAPS_KEY ?? 'missing';

module.exports = ({ config }) => ({
  ...config,
  plugins: [...config.plugins, ['react-native-maps', { androidGoogleMapsApiKey }]],
});
