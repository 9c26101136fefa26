import { NavigationContext } from '@react-navigation/native';
import {
  use,
  useEffect,
  useEffectEvent,
  useRef,
  useState,
  type ReactNode,
  type RefObject,
} from 'react';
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
  /** Draws the picture of the context out of sight, so that it can be captured. */
  shareView: (context: ShareContext) => ReactNode;
  /** Draws the caller's own view out of sight, so that it can be captured. */
  shareCustomView: (draw: () => ReactNode) => ReactNode;
  /** Whether a share is running. The view to capture only has to be drawn during that time. */
  isReadyToShareView: boolean;
  startSharing: (context: ShareContext) => void;
}

/** iOS needs a moment to lay out a view that was just drawn. */
const LAYOUT_DELAY = isIOS ? 200 : 0;
/** After this time, the view is shared without the pictures that haven't loaded. */
const LOADING_TIMEOUT = 5_000;

/** Draws a view out of sight, and shares a picture of it. */
export function useShareView(): ShareView {
  const view = useRef<HostInstance>(null);
  const [pictures] = useState(createPictureWatch);
  const [request, setRequest] = useState<ShareContext>();
  const navigation = use(NavigationContext);
  const isInFront = useEffectEvent(() => navigation?.isFocused() !== false);

  useEffect(() => {
    if (!request) {
      return undefined;
    }
    const hasAccess = watchAccess();
    // By the time the pictures have loaded, the user may be on another page.
    const mayOpen = () => hasAccess() && isInFront();
    const timer = setTimeout(() => {
      void shareCapture(view, pictures, request, mayOpen).then(() => setRequest(undefined));
    }, LAYOUT_DELAY);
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
    // While a share is running, another request is ignored.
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
    await limitWait(pictures.arrived(), LOADING_TIMEOUT).catch(() => undefined);
    const picture = view.current && (await captureViewAsJpeg(view));
    if (picture && mayOpen()) {
      // The share sheet may never answer, so the wait is limited. If the sheet is still open by
      // then, it covers the button that would share again.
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
