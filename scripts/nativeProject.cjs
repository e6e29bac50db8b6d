const { mkdirSync, readFileSync, rmSync, writeFileSync } = require('node:fs');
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

/** Fails where the written project has changed, rather than leave out what it needs. */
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

/** Without a key a release stays unsigned: the written project signs it with a key that everybody has. */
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

/** All screens are light. On a dark phone the system would write white into their white fields. */
const withLightTheme = (config) =>
  withAndroidStyles(config, (styles) => {
    const theme = styles.modResults.resources.style?.find(({ $ }) => $.name === 'AppTheme');
    theme.$.parent = replace(theme.$.parent, '.DayNight.', '.Light.');
    return styles;
  });

/**
 * For all other changes Android makes the page anew, and with it every screen: somebody who enlarges the letters in the
 * middle of the checkout would lose what he has typed.
 */
const changes =
  '|fontScale|density|locale|layoutDirection|navigation|touchscreen|mcc|mnc|colorMode|fontWeightAdjustment|grammaticalGender';

const withLastingPage = (config) =>
  withAndroidManifest(config, (manifest) => {
    const [{ activity }] = manifest.modResults.manifest.application;
    const main = activity.find(({ $ }) => $['android:name'] === '.MainActivity');
    main.$['android:configChanges'] += changes;
    return manifest;
  });

const imports = `import android.content.Intent
import android.os.Build
import expo.modules.quickactions.ExpoQuickActionsModule
import expo.modules.quickactions.QuickActionsSingleton
`;

const onCreate = `  override fun onCreate(savedInstanceState: Bundle?) {`;

const followNewest = `  /** Where the system has ended the app, what leads back comes before any script could hear of it. */
  override fun onNewIntent(intent: Intent) {
    setIntent(intent)
    QuickActionsSingleton.launchAction = ExpoQuickActionsModule.convertShortcutIntent(intent)
    super.onNewIntent(intent)
  }

${onCreate}
    // Whoever comes back by himself to an app that the system has ended is not led by what once started it.
    if (savedInstanceState != null || intent.flags and Intent.FLAG_ACTIVITY_LAUNCHED_FROM_HISTORY != 0) {
      intent = Intent(Intent.ACTION_MAIN)
    }`;

/** Else a bank's old answer would be taken for the one to a later payment, and the right one would be lost. */
const withNewestLink = (config) =>
  withMainActivity(config, (activity) => {
    const { modResults } = activity;
    const code = replace(modResults.contents, 'import android.os.Build\n', imports);
    modResults.contents = replace(code, onCreate, followNewest);
    return activity;
  });

const sendOnce = `    // Android's HTTP client repeats whatever a connection breaks off, unless its body is good for one time only.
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

/** What orders, pays or changes something is sent once: only the app knows what may be asked again. */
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

/** A shortcut that starts the app is told before anything of the app listens, so it is kept where the app finds it. */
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

const pages = 'react-native-webview/android/src/main/java/com/reactnativecommunity/webview/RNCWebChromeClient.java';

/** Android's web view would hand any page the camera that the app itself may use, without a question. */
const withoutCameraForPages = (config) =>
  withDangerousMod(config, [
    'android',
    (project) => {
      const file = require.resolve(pages);
      const code = readFileSync(file, 'utf8');
      const refuse = 'continue; // Pages get no camera.';
      if (code.includes(refuse)) return project;
      const patched = replace(code, 'androidPermission = Manifest.permission.CAMERA;', refuse);
      // Installed files may be links that other projects share.
      rmSync(file);
      writeFileSync(file, patched);
      return project;
    },
  ]);

/** Both systems hand links of this host to the app alone, once its site names the app. */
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
    ios: { ...ios, associatedDomains: [`applinks:${host}`] },
    android: { ...android, intentFilters: [...android.intentFilters, filter] },
  };
}

const mayReach = (hosts) => `<?xml version="1.0" encoding="utf-8"?>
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

/** A build for trying the app out finds the back end on a computer nearby, which speaks plain http. Nobody else may. */
function withNearbyComputer(config) {
  const { EXPO_PUBLIC_API_DOMAIN, EXPO_PUBLIC_BACKEND_HOST } = process.env;
  if (EXPO_PUBLIC_API_DOMAIN) return config;
  const onIos = withInfoPlist(config, (plist) => {
    plist.modResults.NSAppTransportSecurity.NSAllowsLocalNetworking = true;
    return plist;
  });
  return withDangerousMod(onIos, [
    'android',
    (project) => {
      // While developing, Android allows it anyway.
      const folder = join(project.modRequest.platformProjectRoot, 'app/src/release');
      mkdirSync(join(folder, 'res/xml'), { recursive: true });
      const hosts = ['localhost', '127.0.0.1', '10.0.2.2', EXPO_PUBLIC_BACKEND_HOST].filter(Boolean);
      writeFileSync(join(folder, 'res/xml/network_security_config.xml'), mayReach(hosts));
      writeFileSync(join(folder, 'AndroidManifest.xml'), manifest);
      return project;
    },
  ]);
}

/** What the written Android and iOS projects need beyond what packages and settings do. */
exports.withNativeProject = (config) =>
  [
    withVerifiedLinks,
    withNearbyComputer,
    withReleaseKey,
    withLightTheme,
    withLastingPage,
    withNewestLink,
    withSingleRequests,
    withInitialShortcut,
    withoutCameraForPages,
  ].reduce((changed, change) => change(changed), config);
