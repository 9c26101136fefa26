const { AndroidConfig, withAndroidManifest } = require('expo/config-plugins');

/** Adds to the Android manifest what can't be set in `app.json`. */
module.exports = (config) =>
  withAndroidManifest(config, (result) => {
    const { manifest } = AndroidConfig.Manifest.ensureToolsAvailable(result.modResults);
    // Android hides other apps unless the manifest names them. Without this, sharing by WhatsApp
    // would open the store even if WhatsApp is installed.
    manifest.queries.push({ package: [{ $: { 'android:name': 'com.whatsapp' } }] });
    // One library asks for this permission on some Android versions only. Merged into the app's
    // manifest, its limits would take the permission from the app on all other versions.
    const photos = manifest['uses-permission'].find(
      ({ $ }) => $['android:name'] === 'android.permission.READ_MEDIA_IMAGES',
    );
    photos.$['tools:remove'] = 'android:minSdkVersion,android:maxSdkVersion';
    return result;
  });
