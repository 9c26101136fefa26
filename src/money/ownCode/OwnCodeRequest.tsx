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

/** Lets the card's logo arrive and its layout settle. */
const DRAWING_TIME = 1000;

/** One request, from the card that is drawn out of sight to its picture in the user's hands. */
export function OwnCodeRequest({
  purpose,
  details,
  onPermission,
  onCaptured,
  onEnd,
}: OwnCodePictureProps) {
  const card = useRef<HostInstance>(null);

  const run = useEffectEvent(async (isWanted: () => boolean, drawn: () => Promise<void>) => {
    // A card without its code would be of no use to anybody.
    if (drawCode(details.qrString) && (purpose === 'SHARE' || (await mayAddPhotos(onPermission)))) {
      await drawn();
      const picture = await captureView(card).catch(() => undefined);
      if (picture && isWanted()) {
        onCaptured();
        await outlets[purpose](picture);
      }
    }
    onEnd();
  });

  useEffect(() => {
    const hasUserLeft = watchForReset();
    let isGone = false;
    let timer: ReturnType<typeof setTimeout> | undefined;
    // A card that is gone is never drawn, which ends the request.
    const drawn = () =>
      new Promise<void>((resolve) => {
        timer = isGone ? undefined : setTimeout(resolve, DRAWING_TIME);
      });
    void run(() => !isGone && !hasUserLeft(), drawn);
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

/** Asked before the picture is made on iOS alone. On Android, saving asks for what it needs. */
async function mayAddPhotos(onPermission: OwnCodePictureProps['onPermission']): Promise<boolean> {
  const name = getPermissionMapping(DevicePermissionType.READ_MEDIA_IMAGES);
  if (!isIOS || !name) {
    return true;
  }
  const answer = (await PermissionsUtil().requestMultiplePermissions([name]))?.[name];
  onPermission(answer === 'blocked');
  return answer === 'granted' || answer === 'limited';
}

const outlets: Record<CardPurpose, (picture: string) => Promise<void> | void> = {
  DOWNLOAD: (picture) => downloadImageToGallery(picture, 'QR'),
  SHARE: async (picture) => {
    const content = {
      title: 'Share QR Code',
      message: 'Kavora QR Code',
      url: `data:image/png;base64,${picture}`,
    };
    // Its answer may be lost. An icon that is ready too early is still covered by the sheet.
    await limitWait(nativeModule('ShareSheet').open(content)).catch(() => undefined);
  },
};

const styles = StyleSheet.create({ outOfSight: { position: 'absolute', top: 0, left: 2000 } });
