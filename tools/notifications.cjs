const { copyFile, mkdir } = require('node:fs/promises');
const { dirname, join } = require('node:path');
const {
  AndroidConfig,
  withAndroidManifest,
  withDangerousMod,
  withGradleProperties,
  withPodfileProperties,
} = require('expo/config-plugins');

/** What Android finds by name when it shows a notification. It scales the pictures down itself. */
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
 * Messages that arrive while the app is away are shown by the system: with the launcher's icon, and
 * quietly where their channel doesn't exist, unless the manifest names others.
 */
const withLookOfMessages = (config) =>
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
          // The push library's own manifest has an empty one.
          'tools:replace': 'android:value',
        },
      },
    );
    return result;
  });

/** The push library refuses to be installed in any other form. */
const withDynamicFrameworks = (config) =>
  withPodfileProperties(config, (result) => {
    result.modResults['ios.useFrameworks'] = 'dynamic';
    return result;
  });

/** The push library's Firebase is built with this Kotlin, and an older compiler can't read it. */
const withNewKotlin = (config) =>
  withGradleProperties(config, (result) => {
    const key = 'android.kotlinVersion';
    result.modResults = result.modResults.filter((entry) => entry.key !== key);
    result.modResults.push({ type: 'property', key, value: '2.4.0' });
    return result;
  });

module.exports = (config) =>
  withNewKotlin(withDynamicFrameworks(withLookOfMessages(withResources(config))));
