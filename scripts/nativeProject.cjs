const { mkdirSync, readFileSync, writeFileSync } = require('node:fs');
const { join } = require('node:path');
const {
  withAndroidManifest,
  withAndroidStyles,
  withAppBuildGradle,
  withDangerousMod,
  withInfoPlist,
  withMainActivity,
  withMainApplication,
} = require('expo/config-plugins');

/** Throws an error if the generated project lacks the old text, so that no change is silently left out. */
function replace(text, old, next) {
  if (!text.includes(old)) throw new Error(`The native project no longer has:\n${old}`);
  return text.replace(old, next);
}

const signing = `
        release {
            if (System.getenv('ANDROID_KEYSTORE')) {
                storeFile file(System.getenv('ANDROID_KEYSTORE'))
                storePassword System.getenv('ANDROID_KEYSTORE_PASSWORD')
                keyAlias 'release'
                keyPassword System.getenv('ANDROID_KEY_PASSWORD')
            }
        }`;

const debugKeyInRelease = `            // Caution! In production, you need to generate your own keystore file.
            // see https://reactnative.dev/docs/signed-apk-android.
            signingConfig signingConfigs.debug`;

/** Without a key, releases stay unsigned. By default, the generated project signs them with a public debug key. */
const withReleaseKey = (config) =>
  withAppBuildGradle(config, (gradle) => {
    const { modResults } = gradle;
    modResults.contents = replace(modResults.contents, 'signingConfigs {', `signingConfigs {${signing}`);
    modResults.contents = replace(
      modResults.contents,
      debugKeyInRelease,
      "            signingConfig System.getenv('ANDROID_KEYSTORE') ? signingConfigs.release : null",
    );
    return gradle;
  });

/** All screens are light. In dark mode, Android would write white text into their white fields. */
const withLightTheme = (config) =>
  withAndroidStyles(config, (styles) => {
    const theme = styles.modResults.resources.style?.find(({ $ }) => $.name === 'AppTheme');
    theme.$.parent = replace(theme.$.parent, '.DayNight.', '.Light.');
    return styles;
  });

/**
 * The app handles these changes of the phone's settings itself. Otherwise Android would create all screens again, and a
 * shopper who enlarges the font in the middle of the checkout would lose the entered text.
 */
const configChanges =
  '|fontScale|density|locale|layoutDirection|navigation|touchscreen|mcc|mnc|colorMode|fontWeightAdjustment|grammaticalGender';

const withConfigChanges = (config) =>
  withAndroidManifest(config, (manifest) => {
    const [{ activity }] = manifest.modResults.manifest.application;
    const main = activity.find(({ $ }) => $['android:name'] === '.MainActivity');
    main.$['android:configChanges'] += configChanges;
    return manifest;
  });

const imports = `import android.content.Intent
import android.os.Build
import expo.modules.quickactions.ExpoQuickActionsModule
import expo.modules.quickactions.QuickActionsSingleton
`;

const onCreate = `  override fun onCreate(savedInstanceState: Bundle?) {`;

const keepNewestLink = `  /** If a link or shortcut reopens an app that Android has ended, it arrives before the script runs. So it is kept. */
  override fun onNewIntent(intent: Intent) {
    setIntent(intent)
    QuickActionsSingleton.launchAction = ExpoQuickActionsModule.convertShortcutIntent(intent)
    super.onNewIntent(intent)
  }

${onCreate}
    // If the shopper reopens an app that Android has ended, it must not follow the link that once started it.
    if (savedInstanceState != null || intent.flags and Intent.FLAG_ACTIVITY_LAUNCHED_FROM_HISTORY != 0) {
      intent = Intent(Intent.ACTION_MAIN)
    }`;

/**
 * Makes the app start with its newest link. Otherwise an old answer of a bank would count for a later payment, and the
 * right answer would be lost.
 */
const withNewestLink = (config) =>
  withMainActivity(config, (activity) => {
    const { modResults } = activity;
    const code = replace(modResults.contents, 'import android.os.Build\n', imports);
    modResults.contents = replace(code, onCreate, keepNewestLink);
    return activity;
  });

const sendOnce = `    // Android's HTTP client repeats a request after a broken connection, unless its body can only be sent once.
    NetworkingModule.setCustomClientBuilder { client ->
      client.addInterceptor { chain ->
        val request = chain.request()
        val body = request.body
        val once = object : RequestBody() {
          override fun isOneShot() = true
          override fun contentType() = body?.contentType()
          override fun contentLength() = body?.contentLength() ?: 0L
          override fun writeTo(sink: BufferedSink) { body?.writeTo(sink) }
        }
        val isReading = request.method == "GET" || request.method == "HEAD"
        chain.proceed(if (isReading) request else request.newBuilder().method(request.method, once).build())
      }
    }
    loadReactNative(this)`;

/** Keeps Android from repeating requests that change data, because only the app knows which of them may be repeated. */
const withSingleRequests = (config) =>
  withMainApplication(config, (application) => {
    const { modResults } = application;
    const code = replace(
      modResults.contents,
      'import com.facebook.react.ReactHost\n',
      `import com.facebook.react.ReactHost
import com.facebook.react.modules.network.NetworkingModule
import okhttp3.RequestBody
import okio.BufferedSink
`,
    );
    modResults.contents = replace(code, '    loadReactNative(this)', sendOnce);
    return application;
  });

const keepShortcut = `  override func scene(
    _ scene: UIScene,
    willConnectTo session: UISceneSession,
    options connectionOptions: UIScene.ConnectionOptions
  ) {
    UserDefaults.standard.set(connectionOptions.shortcutItem?.type, forKey: "initialShortcut")
    super.scene(scene, willConnectTo: session, options: connectionOptions)
  }`;

/** iOS reports the shortcut that starts the app before any script runs. So it is stored, and the app reads it later. */
const withInitialShortcut = (config) =>
  withDangerousMod(config, [
    'ios',
    (project) => {
      const { platformProjectRoot, projectName } = project.modRequest;
      const file = join(platformProjectRoot, projectName, 'SceneDelegate.swift');
      const code = replace(readFileSync(file, 'utf8'), 'internal import Expo', 'internal import Expo\nimport UIKit');
      writeFileSync(file, replace(code, '  // Extension point for config plugins.', keepShortcut));
      return project;
    },
  ]);

/** npm also runs this script after each installation, because a new installation undoes the change. */
const withoutCameraForWebPages = (config) =>
  withDangerousMod(config, [
    'android',
    (project) => {
      require('./protectCamera.cjs');
      return project;
    },
  ]);

/**
 * Links to `EXPO_PUBLIC_LINK_DOMAIN` open directly in the app, if the website there names the app. iPhones then also
 * offer the member's password for that site, and offer to save a new one.
 */
function withVerifiedLinks(config) {
  const host = process.env.EXPO_PUBLIC_LINK_DOMAIN;
  if (!host) return config;
  const { ios, android } = config;
  const filter = {
    action: 'VIEW',
    autoVerify: true,
    category: ['BROWSABLE', 'DEFAULT'],
    data: [{ scheme: 'https', host }],
  };
  return {
    ...config,
    ios: { ...ios, associatedDomains: [`applinks:${host}`, `webcredentials:${host}`] },
    android: { ...android, intentFilters: [...android.intentFilters, filter] },
  };
}

const allowHttp = (hosts) => `<?xml version="1.0" encoding="utf-8"?>
<network-security-config>
  <domain-config cleartextTrafficPermitted="true">
${hosts.map((host) => `    <domain includeSubdomains="true">${host}</domain>`).join('\n')}
  </domain-config>
</network-security-config>
`;

const manifest = `<manifest xmlns:android="http://schemas.android.com/apk/res/android">
  <application android:networkSecurityConfig="@xml/network_security_config" />
</manifest>
`;

/** Test builds may use plain http for the back end on a computer in the local network. Store builds may not. */
function withLocalBackEnd(config) {
  const { EXPO_PUBLIC_API_DOMAIN, EXPO_PUBLIC_BACKEND_HOST } = process.env;
  if (EXPO_PUBLIC_API_DOMAIN) return config;
  const onIos = withInfoPlist(config, (plist) => {
    plist.modResults.NSAppTransportSecurity.NSAllowsLocalNetworking = true;
    return plist;
  });
  return withDangerousMod(onIos, [
    'android',
    (project) => {
      // Only for releases, because debug builds may use plain http anyway.
      const folder = join(project.modRequest.platformProjectRoot, 'app/src/release');
      mkdirSync(join(folder, 'res/xml'), { recursive: true });
      const hosts = ['localhost', '127.0.0.1', '10.0.2.2', EXPO_PUBLIC_BACKEND_HOST].filter(Boolean);
      writeFileSync(join(folder, 'res/xml/network_security_config.xml'), allowHttp(hosts));
      writeFileSync(join(folder, 'AndroidManifest.xml'), manifest);
      return project;
    },
  ]);
}

/** Changes in the generated Android and iOS projects what packages and `app.json` cannot set. */
exports.withNativeProject = (config) =>
  [
    withVerifiedLinks,
    withLocalBackEnd,
    withReleaseKey,
    withLightTheme,
    withConfigChanges,
    withNewestLink,
    withSingleRequests,
    withInitialShortcut,
    withoutCameraForWebPages,
  ].reduce((changed, change) => change(changed), config);
