/*
 * Draws a page's top bar from server data: close button, picture and title at the start, a tag in
 * the middle, icons or buttons at the end. Presses go to a tap handler that belongs to the pressed
 * part. Icons at the end can also have a job, derived from their action, which the bar starts
 * right after the tap. The QR state belongs to a single icon, while the screenshot state is
 * created once in the bar and handed to each icon, so a running screenshot share holds back all of
 * them.
 */
import type { PropsWithChildren } from 'react';
import { Pressable, StyleSheet, View, type ViewStyle } from 'react-native';
import { LottieView } from '@/designsystem/animation/LottieView';
import { TesselButton } from '@/designsystem/button/TesselButton';
import { TesselImageComponent } from '@/designsystem/image/ImageComponent';
import { ImageComponentResolve } from '@/designsystem/image/ImageComponentResolve';
import { pressBackArrow } from '@/designsystem/layout/pressBackArrow';
import { useStyles } from '@/designsystem/styles/useStyles';
import { TesselRichTextView } from '@/designsystem/text/RichTextView';
import { TesselTextView } from '@/designsystem/text/TextView';
import { tesselColors } from '@/designsystem/tokens/colors';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import { FontWeight, TypographyVariant } from '@/designsystem/tokens/typography';
import type { Action, OwnCodeDetails } from '@/network/wire/action';
import type { ButtonValue, ImageValue, RenderableComponent, TagValue } from '@/network/wire/value';
import type {
  NavigationBarData,
  NavigationBarItem,
  NavigationBarTitle,
  WidgetProps,
} from '@/network/wire/widget';
import { LOTTIE_ASSETS } from '@/platform/assets/lottieAssets';
import { listOf } from '@/platform/json';
import { fetchGiftFriendNewTagEnabled } from '@/platform/remoteConfig/getters';
import { useSetting } from '@/platform/remoteConfig/useSetting';
import { usePlatformSafeArea } from '@/platform/system/insets';
import { isIOS } from '@/platform/system/platform';
import { lazyView } from '@/platform/ui/lazyView';
import { useTapAction } from '@/serverPages/actions/useTapAction';
import { useScreenshotShare } from '@/serverPages/sharing/useScreenshotShare';
import { ReferralButton } from './ReferralButton';
import { useQR } from './useQR';

const PhotoPermissionSheet = lazyView(
  async () => (await import('./PhotoPermissionSheet')).PhotoPermissionSheet,
);

/**
 * The bar at the top of a page. This file is loaded when the app starts, so code that only a tap
 * needs is imported after the tap.
 */
export function Navigationbar({
  widgetData: { closeButton, image, title, tagValue, actions },
}: Pick<WidgetProps<NavigationBarData>, 'widgetData'>) {
  const { insets } = usePlatformSafeArea();
  // Created here and not in the icons, because a state of its own would only let an icon block
  // itself.
  const screenshots = useScreenshotShare();
  // On iOS the bar moves down by the top inset less 12, but never up: an inset of 59 gives a
  // padding of 47, and one of 8 gives 0. Other platforms get no padding here.
  return (
    <View style={[styles.bar, isIOS && { paddingTop: Math.max(insets.top - 12, 0) }]}>
      <View style={styles.start}>
        {closeButton?.value?.image ? <CloseButton {...closeButton} /> : null}
        {image ? <ImageButton {...image} /> : null}
        {title?.value?.showImageAndTitle ? <Title {...title} /> : null}
      </View>
      {tagValue?.text ? <Tag {...tagValue} /> : null}
      <View style={styles.end}>
        {listOf(actions).map((item, index) => (
          <RightItem key={index} item={item} screenshots={screenshots} />
        ))}
      </View>
    </View>
  );
}

/**
 * `pressBackArrow` receives the action as a function and decides whether to run it. Without an
 * action the image is still drawn, but `TapArea` makes it a plain view and `pressBackArrow` isn't
 * called. An empty alternate text also falls back to "Back".
 */
function CloseButton({ value, action }: RenderableComponent<ButtonValue>) {
  return (
    <TapArea
      action={action}
      label={value?.image?.alternateText || 'Back'}
      hitSlop={5}
      press={pressBackArrow}
    >
      <ImageComponentResolve value={value?.image} />
    </TapArea>
  );
}

function ImageButton({ value, action }: RenderableComponent<ImageValue>) {
  const hasNewTag = useSetting(fetchGiftFriendNewTagEnabled);
  // For this picture `source` is a marker and not an address, so the button is drawn in code. It
  // is 106 by 32 unless the value brings its own size; a width of 0 would be kept, as only null
  // and undefined fall back.
  const isReferral = value?.source === 'REFERRAL_HOMEPAGE_BUTTON';
  const label = value?.alternateText || (isReferral ? 'Invite a friend' : undefined);
  return (
    <TapArea action={action} label={label} hitSlop={10}>
      {isReferral ? (
        <ReferralButton width={value.width ?? 106} height={value.height ?? 32} />
      ) : (
        <TesselImageComponent value={value} />
      )}
      {hasNewTag ? (
        <View style={styles.newTag}>
          <TesselTextView
            variant={TypographyVariant.Overline}
            weight={FontWeight.Medium}
            style={styles.newText}
          >
            New
          </TesselTextView>
        </View>
      ) : null}
    </TapArea>
  );
}

/**
 * The texts don't exclude each other: title, subtitle and rich title are stacked in this order,
 * each only if present, with the icon beside them. All of them share one press area.
 */
function Title({ value = {}, action }: RenderableComponent<NavigationBarTitle>) {
  const { formatTextStylesForUI } = useStyles();
  const { title, subtitle, richTitle, icon } = value;
  return (
    <TapArea action={action} style={styles.title}>
      <View style={styles.shrinking}>
        {title ? (
          <TesselTextView
            variant={TypographyVariant.Body1}
            weight={FontWeight.Medium}
            numberOfLines={2}
            style={styles.titleText}
          >
            {title}
          </TesselTextView>
        ) : null}
        {subtitle ? (
          <TesselTextView
            variant={TypographyVariant.Body1}
            numberOfLines={1}
            style={styles.subtitle}
          >
            {subtitle}
          </TesselTextView>
        ) : null}
        {richTitle ? (
          <TesselRichTextView
            richTextValue={richTitle}
            variant={TypographyVariant.Body2}
            style={formatTextStylesForUI(richTitle.style)}
          />
        ) : null}
      </View>
      {icon ? <TesselImageComponent value={icon} /> : null}
    </TapArea>
  );
}

/**
 * Expects a text that isn't empty, which the bar checks before it draws the tag. Without a colour
 * from the server the text is gray, and without a background colour none is painted.
 */
function Tag({ text, textColor, backgroundColor }: TagValue) {
  return (
    <View style={styles.tag}>
      <TesselTextView
        variant={TypographyVariant.Subtitle2}
        numberOfLines={1}
        style={[styles.tagText, { color: textColor ?? tesselColors.gray[500], backgroundColor }]}
      >
        {text}
      </TesselTextView>
    </View>
  );
}

interface RightItemProps {
  item: NavigationBarItem;
  screenshots: ReturnType<typeof useScreenshotShare>;
}

function RightItem({ item, screenshots }: RightItemProps) {
  // An icon wins over a button: an item with both shows only the icon, and an item with neither
  // draws nothing.
  const { icon, button } = item.value ?? {};
  if (icon) {
    return <IconItem icon={icon} action={item.action} screenshots={screenshots} />;
  }
  return button ? <ButtonItem value={button} action={item.action} /> : null;
}

/**
 * A button only runs its action. It doesn't ask whether a screenshot is being shared, and the bar
 * starts no QR or screenshot job for it, even if the action is a `CLIENT_SHARE`.
 */
function ButtonItem({ value, action }: RenderableComponent<ButtonValue>) {
  const tap = useTapAction();
  return <TesselButton value={value} onClick={() => tap(action)} />;
}

interface IconItemProps extends Pick<RightItemProps, 'screenshots'> {
  icon: ImageValue;
  action?: Action;
}

/** Runs its action. The bar itself saves or shares the QR code and shares screenshots. */
function IconItem({ icon, action, screenshots }: IconItemProps) {
  const tap = useTapAction();
  const qr = useQR();
  // Worked out from the action on each render, so the label for screen readers and the work that a
  // press starts can't differ.
  const job = jobOf(action);

  function onRightItemPress(): void {
    // This check comes before `tap`, so a press during a screenshot share does nothing at all:
    // neither the action nor the job starts.
    if (!screenshots.isShareReady()) {
      return;
    }
    // The action goes to the handler whatever the job is. The job comes on top of it and doesn't
    // wait for it.
    tap(action);
    if (job === 'DOWNLOAD_QR') {
      qr.startDownloading();
    } else if (job === 'SHARE_QR') {
      qr.startSharing();
    } else if (job === 'SHARE_SCREENSHOT') {
      // Nothing here waits for the share to end. Until it does, `isShareReady` turns further
      // presses away.
      void screenshots.shareScreenshot();
    }
  }

  // The QR functions return something to render, so a press only starts the process, and the code
  // is mounted beside the icon once the hook reports that it is ready. Missing parameters become
  // an empty object, with which nothing is saved. While either process is loading, the loader
  // takes the place of the pressable icon, so a second press can't start the same work twice. The
  // permission sheet is limited to iOS and stays until `onClose` clears its flag.
  return (
    <>
      {qr.isReadyToDownload && qr.downloadQR((action?.params ?? {}) as OwnCodeDetails)}
      {qr.isreadyToShareQR && qr.shareQR(action?.params?.dataAction?.shareContext ?? {})}
      {qr.downloadLoading || qr.shareLoading ? (
        <View role="progressbar" aria-label="Loading">
          <LottieView
            source={LOTTIE_ASSETS.ACTION_LOADER_LOTTIE}
            loop
            autoPlay
            width={25}
            height={25}
          />
        </View>
      ) : (
        <Pressable
          role="button"
          aria-label={icon.alternateText || (job && labels[job])}
          hitSlop={10}
          onPress={onRightItemPress}
        >
          <TesselImageComponent value={icon} />
        </Pressable>
      )}
      {isIOS && qr.showPermissionsSheet && (
        <PhotoPermissionSheet onClose={() => qr.setShowPermissionsSheet(false)} />
      )}
    </>
  );
}

/**
 * Derived from the labels, so a new job needs an entry there, and each job has a text for icons
 * without an `alternateText`.
 */
type BarJob = keyof typeof labels;

const labels = {
  DOWNLOAD_QR: 'Download QR code',
  SHARE_QR: 'Share QR code',
  SHARE_SCREENSHOT: 'Share this screen',
};

/** The part of an action that the bar itself does. `undefined` for most actions. */
function jobOf(action?: Action): BarJob | undefined {
  if (action?.type === 'CLIENT_DOWNLOAD_QR') {
    return 'DOWNLOAD_QR';
  }
  // This is `false` for an action of another type, and `undefined` if the share context is
  // missing. Both end as `undefined` below, as do other share types, which are then left to the
  // tap handler alone. A `CLIENT_SHARE` with the type `SCREENSHOT` becomes `SHARE_SCREENSHOT`,
  // which must match a key of `labels`.
  const shareType =
    action?.type === 'CLIENT_SHARE' && action.params?.dataAction?.shareContext?.shareType;
  return shareType === 'QR' || shareType === 'SCREENSHOT' ? `SHARE_${shareType}` : undefined;
}

interface TapAreaProps extends PropsWithChildren {
  action?: Action;
  /** Tells users of a screen reader what a press does. */
  label?: string;
  hitSlop?: number;
  style?: ViewStyle;
  /** Decides whether a press runs the action. */
  press?: (run: () => void) => void;
}

/**
 * Each area has its own action handler, so that a slow action doesn't block the rest of the bar.
 */
function TapArea({
  action,
  label,
  hitSlop,
  style,
  press = (run) => run(),
  children,
}: TapAreaProps) {
  // Called before the check for an action, because hooks must run in the same order on each
  // render, even if an action appears or goes away later. Without an action there is no button
  // role, label or larger touch area.
  const tap = useTapAction();
  return action ? (
    <Pressable
      role="button"
      aria-label={label}
      hitSlop={hitSlop}
      style={style}
      onPress={() => press(() => tap(action))}
    >
      {children}
    </Pressable>
  ) : (
    <View style={style}>{children}</View>
  );
}

const { normalizeHorizontal } = tesselDimension;

/**
 * Scales the line height along with the font size, so that larger letters also get taller lines.
 */
const scaledText = (fontSize: number, lineHeight: number) => ({
  fontSize: normalizeHorizontal(fontSize),
  lineHeight: normalizeHorizontal(lineHeight),
});

/**
 * The sizes are computed once, when the module loads, and not on each render. `start`, `title` and
 * `shrinking` all have to shrink: if one of them kept its full width, a long title would push the
 * items at the end out of the bar instead of wrapping. The `newTag` is taken out of the layout, so
 * it overlaps the upper edge of its picture without moving anything.
 */
const styles = StyleSheet.create({
  bar: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: normalizeHorizontal(16),
  },
  start: {
    flexDirection: 'row',
    alignItems: 'center',
    flexShrink: 1,
    gap: normalizeHorizontal(12),
  },
  end: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: normalizeHorizontal(24),
    marginLeft: normalizeHorizontal(24),
  },
  newTag: {
    position: 'absolute',
    top: -10,
    right: 12,
    paddingHorizontal: 6,
    borderRadius: 8,
    backgroundColor: tesselColors.pink[600],
  },
  newText: { ...scaledText(10, 16), color: tesselColors.white },
  title: {
    flexDirection: 'row',
    alignItems: 'center',
    flexShrink: 1,
    gap: normalizeHorizontal(8),
    // This aligns the title with the texts of the page.
    marginLeft: normalizeHorizontal(4),
  },
  shrinking: { flexShrink: 1 },
  titleText: scaledText(16, 20),
  subtitle: scaledText(12, 16),
  tag: {
    flex: 1,
    // This leaves room for a word next to a long title.
    minWidth: '20%',
    alignItems: 'flex-start',
    marginLeft: normalizeHorizontal(8),
  },
  tagText: {
    ...scaledText(12, 16),
    fontWeight: '500',
    paddingHorizontal: normalizeHorizontal(8),
    borderRadius: 8,
    overflow: 'hidden',
  },
});
