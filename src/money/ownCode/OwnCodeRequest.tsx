import { useEffect, useEffectEvent, useRef } from 'react';
import { StyleSheet, View, type HostInstance } from 'react-native';
import { nativeModule } from '@/native/nativeModule';
import { limitWait } from '@/platform/async';
import {
  DevicePermissionType,
  getPermissionMapping,
  PermissionsUtil,
} from '@/platform/permissions/PermissionsUtil';
import { downloadImageToGallery } from '@/platform/system/downloadImageToGallery';
import { isIOS } from '@/platform/system/platform';
import { captureView } from '@/serverPages/sharing/capture';
import type { CardPurpose, OwnCodePictureProps } from '@/serverPages/widgets/ownCodePicture';
import { watchForReset } from '@/session/session';
import { OwnCodeCard } from './OwnCodeCard';
import { drawCode } from './QRElement';

/** Milliseconds for the card's logo to load and its layout to settle. */
const DRAWING_TIME = 1000;

/**
 * Saves or shares the user's own code once. The card is drawn outside of the screen and captured as
 * a picture.
 */
export function OwnCodeRequest({
  purpose,
  details,
  onPermission,
  onCaptured,
  onEnd,
}: OwnCodePictureProps) {
  const card = useRef<HostInstance>(null);

  const run = useEffectEvent(async (isWanted: () => boolean, untilDrawn: () => Promise<void>) => {
    // Without a code, the card would be useless.
    if (drawCode(details.qrString) && (purpose === 'SHARE' || (await mayAddPhotos(onPermission)))) {
      await untilDrawn();
      const picture = await captureView(card).catch(() => undefined);
      if (picture && isWanted()) {
        onCaptured();
        await deliverPicture[purpose](picture);
      }
    }
    onEnd();
  });

  useEffect(() => {
    const hasUserLeft = watchForReset();
    let isGone = false;
    let timer: ReturnType<typeof setTimeout> | undefined;
    // If the view is unmounted, this never resolves, so the request goes no further.
    const untilDrawn = () =>
      new Promise<void>((resolve) => {
        timer = isGone ? undefined : setTimeout(resolve, DRAWING_TIME);
      });
    void run(() => !isGone && !hasUserLeft(), untilDrawn);
    return () => {
      isGone = true;
      clearTimeout(timer);
    };
  }, []);

  return (
    <View ref={card} aria-hidden collapsable={false} style={styles.outOfSight}>
      <OwnCodeCard {...details} />
    </View>
  );
}

/**
 * Whether the app may save pictures. On iOS, this asks the user for the permission. On Android,
 * saving the picture asks for the permission that it needs.
 */
async function mayAddPhotos(onPermission: OwnCodePictureProps['onPermission']): Promise<boolean> {
  const name = getPermissionMapping(DevicePermissionType.READ_MEDIA_IMAGES);
  if (!isIOS || !name) {
    return true;
  }
  const answer = (await PermissionsUtil().requestMultiplePermissions([name]))?.[name];
  onPermission(answer === 'blocked');
  return answer === 'granted' || answer === 'limited';
}

const deliverPicture: Record<CardPurpose, (picture: string) => Promise<void> | void> = {
  DOWNLOAD: (picture) => downloadImageToGallery(picture, 'QR'),
  SHARE: async (picture) => {
    const content = {
      title: 'Share QR Code',
      message: 'Kavora QR Code',
      url: `data:image/png;base64,${picture}`,
    };
    // The phone may never answer. If the wait ends too early, the sheet still covers the share
    // button.
    await limitWait(nativeModule('ShareSheet').open(content)).catch(() => undefined);
  },
};

const styles = StyleSheet.create({ outOfSight: { position: 'absolute', top: 0, left: 2000 } });
