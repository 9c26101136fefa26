const { copyFile, mkdir } = require('node:fs/promises');
const { dirname, join } = require('node:path');
const {
  AndroidConfig,
  withAndroidManifest,
  withDangerousMod,
  withGradleProperties,
  withPodfileProperties,
} = require('expo/config-plugins');

/**
 * Resources that notifications refer to by name. One size of each picture is enough, since Android
 * scales it down.
 */
const resources = {
  'drawable-xxxhdpi/app_logo.png': 'images/app_logo.png',
  'drawable-xxxhdpi/ic_notification.png': 'images/ic_notification.png',
  'raw/notif.mp3': 'sounds/notif.mp3',
};

const withResources = (config) =>
  withDangerousMod(config, [
    'android',
    async (result) => {
      const { projectRoot, platformProjectRoot } = result.modRequest;
      for (const [name, asset] of Object.entries(resources)) {
        const path = join(platformProjectRoot, 'app/src/main/res', name);
        await mkdir(dirname(path), { recursive: true });
        await copyFile(join(projectRoot, 'src/assets', asset), path);
      }
      return result;
    },
  ]);

/**
 * Android itself shows the messages that arrive while the app is in the background. Without these
 * settings it would use the launcher's icon, and show a message silently if its channel doesn't
 * exist.
 */
const withMessageDefaults = (config) =>
  withAndroidManifest(config, (result) => {
    const manifest = AndroidConfig.Manifest.ensureToolsAvailable(result.modResults);
    const application = AndroidConfig.Manifest.getMainApplicationOrThrow(manifest);
    const name = (what) => `com.google.firebase.messaging.default_notification_${what}`;
    (application['meta-data'] ??= []).push(
      { $: { 'android:name': name('icon'), 'android:resource': '@drawable/ic_notification' } },
      {
        $: {
          'android:name': name('channel_id'),
          'android:value': 'DEFAULT',
          // The push library's own manifest sets an empty value, which has to be replaced.
          'tools:replace': 'android:value',
        },
      },
    );
    return result;
  });

/** The push library can only be installed with dynamic frameworks. */
const withDynamicFrameworks = (config) =>
  withPodfileProperties(config, (result) => {
    result.modResults['ios.useFrameworks'] = 'dynamic';
    return result;
  });

/**
 * The push library's Firebase was compiled with this version of Kotlin, and older compilers can't
 * read it.
 */
const withNewKotlin = (config) =>
  withGradleProperties(config, (result) => {
    const key = 'android.kotlinVersion';
    result.modResults = result.modResults.filter((entry) => entry.key !== key);
    result.modResults.push({ type: 'property', key, value: '2.4.0' });
    return result;
  });

module.exports = (config) =>
  withNewKotlin(withDynamicFrameworks(withMessageDefaults(withResources(config))));
