import { use, type PropsWithChildren } from 'react';
import { Pressable, StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { TesselImageComponent, type TesselImageProps } from '@/designsystem/image/ImageComponent';
import { PageFocusContext, usePageFocus } from '@/designsystem/pager/pageFocus';
import type { Action } from '@/network/wire/action';
import type { ImageValue } from '@/network/wire/value';
import { useTapAction } from '@/serverPages/actions/useTapAction';
import { useShareView } from '@/serverPages/sharing/useShareView';

export interface TappablePictureProps
  extends PropsWithChildren, Pick<TesselImageProps, 'width' | 'height' | 'resizeMode'> {
  image?: ImageValue | null;
  action?: Action | null;
  /** Names a picture without a text of its own. */
  title?: string;
  /** Names one without a title as well, such as "2 of 5". */
  place?: string;
  /**
   * An action of this type with something to share doesn't run: the picture to share is drawn here,
   * and given away.
   */
  shareType?: 'CLIENT_SHARE' | 'CLIENT_SHARE_IMAGE';
  onShare?: () => void;
  /** Runs what a tap asks for, where the tap may yet turn out to be a piece of a drag. */
  onTap?: (run: () => void) => void;
  /** Of the area that takes the taps. */
  style?: StyleProp<ViewStyle>;
}

/** What a picture without a text of its own is called: "2 of 5". */
export function placeName(page: number, count: number): string {
  return `${page + 1} of ${count}`;
}

/** A picture that runs its action when tapped, or shares another one. Children stand above it. */
export function TappablePicture({
  image,
  action,
  title,
  place,
  shareType,
  onShare,
  onTap,
  style,
  children,
  ...size
}: TappablePictureProps) {
  const content = (
    <>
      {children}
      <TesselImageComponent value={image} {...size} />
    </>
  );
  const label = image?.alternateText || title || place;
  if (!action) {
    return (
      <StillArea label={label} style={style}>
        {content}
      </StillArea>
    );
  }
  const Area = action.type === shareType && shareContextOf(action) ? ShareArea : ActionArea;
  return (
    <Area action={action} onShare={onShare} onTap={onTap} label={label} style={style}>
      {content}
    </Area>
  );
}

/** On a page of a pager it takes the focus as well, or nobody could turn the page without a finger. */
function StillArea({ label, ...area }: Omit<TapAreaProps, 'onPress'>) {
  const focus = usePageFocus();
  return focus.onAccessibilityAction ? (
    <View {...focus} accessible role="img" aria-label={label} {...area} />
  ) : (
    <View {...area} />
  );
}

/** Stands where an item has nothing to show, so that keys and screen readers get past its page. */
export function EmptyPage({ place }: { place: string }) {
  return use(PageFocusContext)?.turn && <StillArea label={place} style={styles.empty} />;
}

interface AreaProps
  extends PropsWithChildren, Pick<TappablePictureProps, 'onShare' | 'onTap' | 'style'> {
  action: Action;
  label?: string;
}

function ActionArea({ action, onShare: _, onTap, ...area }: AreaProps) {
  const tap = useTapAction();
  const run = () => tap(action);
  return <TapArea {...area} onPress={() => (onTap ? onTap(run) : run())} />;
}

function ShareArea({ action, onShare, onTap: _, children, ...area }: AreaProps) {
  const { shareView, isReadyToShareView, startSharing } = useShareView();
  const context = shareContextOf(action) ?? {};
  const share = () => {
    onShare?.();
    startSharing(context);
  };
  return (
    <TapArea {...area} onPress={share}>
      {isReadyToShareView && shareView(context)}
      {children}
    </TapArea>
  );
}

function shareContextOf({ params }: Action) {
  return params?.dataAction?.shareContext;
}

interface TapAreaProps extends PropsWithChildren, Pick<AreaProps, 'label' | 'style'> {
  onPress: () => void;
}

function TapArea({ label, ...area }: TapAreaProps) {
  return <Pressable {...usePageFocus()} role="button" aria-label={label} {...area} />;
}

const styles = StyleSheet.create({ empty: { height: 48 } });
