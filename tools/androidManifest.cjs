const { AndroidConfig, withAndroidManifest } = require('expo/config-plugins');

/** What the manifest of the Android app needs and the app's settings can't say. */
module.exports = (config) =>
  withAndroidManifest(config, (result) => {
    const { manifest } = AndroidConfig.Manifest.ensureToolsAvailable(result.modResults);
    // Android hides other apps from those that don't name them: sharing would open the store.
    manifest.queries.push({ package: [{ $: { 'android:name': 'com.whatsapp' } }] });
    // A library that needs the photos on one version alone would take them from the app on all others.
    const photos = manifest['uses-permission'].find(
      ({ $ }) => $['android:name'] === 'android.permission.READ_MEDIA_IMAGES',
    );
    photos.$['tools:remove'] = 'android:minSdkVersion,android:maxSdkVersion';
    return result;
  });
