import { useEffect, useRef, useState, type ReactNode, type RefObject } from 'react';
import { StyleSheet, View, type HostInstance } from 'react-native';
import { TesselImageComponent } from '@/designsystem/image/ImageComponent';
import {
  createPictureWatch,
  PictureWatchContext,
  type PictureWatch,
} from '@/designsystem/image/pictureWatch';
import { tesselPalette } from '@/designsystem/tokens/colors';
import type { ShareContext } from '@/network/wire/action';
import { limitWait } from '@/platform/async';
import { isAndroid, isIOS } from '@/platform/system/platform';
import { watchAccess } from '@/session/session';
import { captureViewAsJpeg } from './capture';
import { shareOrThrow } from './openShareDialog';

export interface ShareView {
  /** Draws the context's picture where nobody sees it, to be captured. */
  shareView: (context: ShareContext) => ReactNode;
  /** The same for what the caller draws. */
  shareCustomView: (draw: () => ReactNode) => ReactNode;
  /** From the request until the share has ended; the view to capture may be drawn only then. */
  isReadyToShareView: boolean;
  startSharing: (context: ShareContext) => void;
}

/** iOS takes a moment to lay out what was drawn just now. */
const LAYOUT_TIME = isIOS ? 200 : 0;
/** A picture that never loads is missing from what is shared. */
const LONGEST_LOADING = 5_000;

/** Shares a picture that is drawn on the phone for the purpose. */
export function useShareView(): ShareView {
  const view = useRef<HostInstance>(null);
  const [pictures] = useState(createPictureWatch);
  const [request, setRequest] = useState<ShareContext>();

  useEffect(() => {
    if (!request) {
      return undefined;
    }
    const mayOpen = watchAccess();
    const timer = setTimeout(() => {
      void shareCapture(view, pictures, request, mayOpen).then(() => setRequest(undefined));
    }, LAYOUT_TIME);
    return () => clearTimeout(timer);
  }, [request, pictures]);

  const shareCustomView = (draw: () => ReactNode) => (
    <View ref={view} aria-hidden collapsable={false} style={styles.outOfSight}>
      <PictureWatchContext value={pictures}>{draw()}</PictureWatchContext>
    </View>
  );
  return {
    shareView: ({ image }) => shareCustomView(() => <TesselImageComponent value={image} />),
    shareCustomView,
    isReadyToShareView: request !== undefined,
    // One that runs goes on with what it was asked for.
    startSharing: (context) => setRequest((running) => running ?? context),
  };
}

async function shareCapture(
  view: RefObject<HostInstance | null>,
  pictures: PictureWatch,
  context: ShareContext,
  mayOpen: () => boolean,
): Promise<void> {
  try {
    await limitWait(pictures.arrived(), LONGEST_LOADING).catch(() => undefined);
    const picture = view.current && (await captureViewAsJpeg(view));
    if (picture && mayOpen()) {
      // Its answer may be lost. A view that is ready too early is still covered by the sheet.
      await limitWait(shareOrThrow(shareRequest(context, picture)));
    }
  } catch (error) {
    console.log('Nothing was shared', error);
  }
}

function shareRequest(context: ShareContext, picture: string) {
  const { text, shareSingle, shareSocialType: social, shareMobileNumber: mobileNumber } = context;
  const content = { message: text?.text, url: `data:image/png;base64,${picture}` };
  return isAndroid && shareSingle && social && mobileNumber
    ? { ...content, title: 'Share', shareSingle, social, mobileNumber }
    : { ...content, title: 'Share QR Code' };
}

const styles = StyleSheet.create({
  outOfSight: {
    position: 'absolute',
    top: 0,
    left: 2000,
    backgroundColor: tesselPalette.color_gray_50,
  },
});
