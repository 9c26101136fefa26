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
  /** The label for screen readers if the picture has no text of its own. */
  title?: string;
  /** The label if there is no title either, such as "2 of 5". */
  place?: string;
  /**
   * An action of this type that has something to share isn't run. Instead, this view draws the
   * picture to share, and shares it.
   */
  shareType?: 'CLIENT_SHARE' | 'CLIENT_SHARE_IMAGE';
  onShare?: () => void;
  /**
   * Gets the action of a tap as `run`, and can drop it if the tap turns out to be part of a drag.
   */
  onTap?: (run: () => void) => void;
  /** The style of the area that can be tapped. */
  style?: StyleProp<ViewStyle>;
}

/** The label of a picture without a text of its own, such as "2 of 5". */
export function placeName(page: number, count: number): string {
  return `${page + 1} of ${count}`;
}

/** A picture that runs its action when tapped, or shares another picture. Children come first. */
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

/**
 * An area without an action. On a page of a pager it can still take the focus, because people who
 * use a keyboard or a screen reader couldn't turn the page otherwise.
 */
function StillArea({ label, ...area }: Omit<TapAreaProps, 'onPress'>) {
  const focus = usePageFocus();
  return focus.onAccessibilityAction ? (
    <View {...focus} accessible role="img" aria-label={label} {...area} />
  ) : (
    <View {...area} />
  );
}

/** Takes the place of an item without content, so that keyboards and screen readers get past it. */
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
