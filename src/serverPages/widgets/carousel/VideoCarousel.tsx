/*
 * Shows films as pages and decides which ones have a player and which one runs. The page at rest
 * is kept in the carousel and passed down, so each card learns from its parent whether to play. A
 * card keeps the position and the reported events, while the player inside it may come and go.
 * When a film ends, the card asks the pager to step, and the new resting page starts the next
 * film.
 */
import { useEffect, useRef, useState, type ReactNode } from 'react';
import { Image, Pressable, StyleSheet, useWindowDimensions, View } from 'react-native';
import { Icon } from '@/designsystem/icons/Icon';
import { TesselImageComponent } from '@/designsystem/image/ImageComponent';
import { usePageFocus } from '@/designsystem/pager/pageFocus';
import { Pager, useIsSeen, type PagerHandle } from '@/designsystem/pager/Pager';
import { useStyles } from '@/designsystem/styles/useStyles';
import { TesselTextView } from '@/designsystem/text/TextView';
import { tesselPalette } from '@/designsystem/tokens/colors';
import type { CarouselItem, FilmItemValue } from '@/network/wire/carousel';
import { reportEvent } from '@/platform/analytics/EventManager';
import { requireAsset } from '@/platform/assets/requireAsset';
import { textOf } from '@/platform/json';
import { lazyView } from '@/platform/ui/lazyView';
import { useIsOnScreen } from '@/serverPages/pages/list/viewTracker';
import { EmptyPage, placeName } from '../TappablePicture';
import { movedCloser } from './carouselRules';
import type { FilmPlayerProps } from './FilmPlayer';
import { filmShape, filmWidth, hasPlayer, newlyReached, type FilmEvent } from './filmRules';

const FilmPlayer = lazyView(async () => (await import('./FilmPlayer')).loadFilmPlayer(), {
  hasOwnRoom: true,
});

interface Props {
  items: readonly CarouselItem[];
  dataId?: string;
}

/** Films side by side. The film in front plays, and when it ends, the next one follows. */
export function VideoCarousel({ items, dataId }: Props) {
  const { width: windowWidth } = useWindowDimensions();
  const pager = useRef<PagerHandle>(null);
  const [front, setFront] = useState(0);
  // One setting serves all films, so a choice made on one page holds for the next. Starting muted
  // lets a browser play the first film before the user has touched the page.
  const [isMuted, setMuted] = useState(true);
  const isOnScreen = useIsOnScreen(dataId);
  // The hook stands on the left so that it is called at each render. On the right, `&&` would skip
  // it while the carousel is off screen, which breaks the rules of hooks.
  const isSeen = useIsSeen() && isOnScreen;
  const first = items[0]?.value;
  const width = filmWidth(first, windowWidth);
  // The shape is width divided by height, so a width of 320 and a shape of 0.8 give 400. The first
  // film sets the height for all pages.
  const height = width / filmShape(first ?? {});

  return (
    <Pager
      ref={pager}
      count={items.length}
      pageWidth={width + 48}
      width={windowWidth}
      height={height}
      look={parallax}
      onRest={setFront}
      renderPage={(page, isInFront) => {
        // The source is the key of the card: another film on the same page gets a fresh card, with
        // its own position and events. `playNext` checks `isInFront`, so a film that ends at the
        // side doesn't move the carousel.
        const film = items[page]?.value;
        return film ? (
          <FilmCard
            key={film.videoSrc}
            film={film}
            width={width}
            room={height}
            hasPlayer={hasPlayer(page, front)}
            isPlaying={isSeen && page === front}
            isMuted={isMuted}
            onMuteUnMutePress={() => setMuted(!isMuted)}
            playNext={() => isInFront && pager.current?.step()}
          />
        ) : (
          <EmptyPage place={placeName(page, items.length)} />
        );
      }}
    />
  );
}

const parallax = movedCloser(50);

interface FilmCardProps {
  film: FilmItemValue;
  width: number;
  /** The height of the carousel. */
  room: number;
  hasPlayer: boolean;
  isPlaying: boolean;
  isMuted: boolean;
  onMuteUnMutePress: () => void;
  playNext: () => void;
}

function FilmCard({
  film,
  width,
  room,
  hasPlayer,
  isPlaying,
  isMuted,
  onMuteUnMutePress,
  playNext,
}: FilmCardProps) {
  const { videoSrc, thumbnail, showShadow, overlayTitle } = film;
  const { formatTextStylesForUI } = useStyles();
  const pageFocus = usePageFocus();
  // Created once per card and held outside the player, so a player that is mounted again resumes
  // where the last one stopped.
  const [progress] = useState(() => trackProgress(videoSrc));
  // With a width of 320 and a room of 400, a shape of 1.6 gives 200, which is centred in the page.
  // A shape of 0.5 would give 640 and is cut to 400.
  const height = Math.min(width / filmShape(film), room);
  const poster = (
    <TesselImageComponent value={thumbnail} width={width} height={height} resizeMode="cover" />
  );
  // Besides reporting the end, `onEnd` sets the position back, so a player mounted later starts
  // from the beginning.
  const finish = () => {
    playNext();
    progress.onEnd();
  };

  return (
    <View style={[styles.page, { height: room }]}>
      <View style={[styles.frame, { width, height }]}>
        {hasPlayer && videoSrc ? (
          <Film
            source={videoSrc}
            isPlaying={isPlaying}
            isMuted={isMuted}
            startAt={progress.startAt}
            onProgress={progress.onProgress}
            onEnd={finish}
            poster={poster}
          />
        ) : (
          poster
        )}
        {showShadow === true && (
          <Image
            source={requireAsset('SHADOW_BG_IMAGE')}
            resizeMode="cover"
            style={[StyleSheet.absoluteFill, { width, height }]}
          />
        )}
        <View style={styles.lowerEdge}>
          <View style={styles.title}>
            {overlayTitle && (
              <TesselTextView
                variant="heading1"
                weight="bold"
                numberOfLines={2}
                style={formatTextStylesForUI(overlayTitle.style)}
              >
                {textOf(overlayTitle.text)}
              </TesselTextView>
            )}
          </View>
          <Pressable
            role="button"
            aria-label={isMuted ? 'Turn the sound on' : 'Turn the sound off'}
            {...pageFocus}
            hitSlop={8}
            onPress={onMuteUnMutePress}
          >
            <Icon name={isMuted ? 'Unmute' : 'Mute'} width={32} height={32} />
          </Pressable>
        </View>
      </View>
    </View>
  );
}

/**
 * `Film` supplies the two omitted callbacks itself, since they drive its state.
 */
type FilmProps = Omit<FilmPlayerProps, 'onFirstFrame' | 'onFail'> & { poster: ReactNode };

/** The player of a film. The poster covers it until its first frame has been drawn. */
function Film({ poster, ...player }: FilmProps) {
  const { isPlaying } = player;
  // While loading, the player is mounted under the poster. Once drawn, the poster goes. After a
  // failure the player is unmounted and the poster stands alone.
  const [state, setState] = useState<'LOADING' | 'DRAWN' | 'FAILED'>('LOADING');

  // A player that has failed never recovers. It is replaced when the film starts or stops, and also
  // after a while if the film should be playing.
  const hasFailed = state === 'FAILED';
  useEffect(() => {
    if (!hasFailed) {
      return undefined;
    }
    // The check of the last state makes a repeated call harmless. When the timer has fired, the
    // cleanup calls this again, and by then the state is no longer `FAILED`.
    const retry = () => setState((last) => (last === 'FAILED' ? 'LOADING' : last));
    const timer = isPlaying ? setTimeout(retry, 5000) : undefined;
    // The cleanup also runs when `isPlaying` changes, and that is how a start or stop replaces a
    // failed player without waiting for the 5 seconds.
    return () => {
      clearTimeout(timer);
      retry();
    };
  }, [hasFailed, isPlaying]);

  return (
    <>
      {state !== 'FAILED' && (
        <FilmPlayer
          {...player}
          onFirstFrame={() => setState('DRAWN')}
          onFail={() => setState('FAILED')}
        />
      )}
      {state !== 'DRAWN' && <View style={StyleSheet.absoluteFill}>{poster}</View>}
    </>
  );
}

/**
 * Keeps the position of a film and the events that were reported for it. Both outlive its player.
 */
function trackProgress(videoSrc?: string) {
  // The set isn't cleared at the end of the film, so a second run is still measured against the
  // events of the first.
  const reported = new Set<FilmEvent>();
  let reached = 0;

  const triggerEvent = (eventName: FilmEvent) =>
    reportEvent('VIDEO_CAROUSEL_EVENT', eventName, ['MoEngage', 'Vurorov'], { videoSrc });

  return {
    // A function, not a number, so the player reads the position at the moment its film has
    // loaded, not at the last render.
    startAt: () => reached,
    onProgress: (seconds: number) => {
      reached = seconds;
      // Each event is recorded as it is sent, so the next progress call already sees it in the
      // set.
      newlyReached(reported, seconds).forEach((event) => {
        reported.add(event);
        triggerEvent(event);
      });
    },
    onEnd: () => {
      reached = 0;
      // This event isn't put in the set, so it is reported at the end of each run.
      triggerEvent('VIDEO_FINISHED');
    },
  };
}

/**
 * `frame` hides its overflow so that the film, poster and shadow are clipped to the rounded
 * corners. The title stops at 80% of the row to leave room for the sound button.
 */
const styles = StyleSheet.create({
  page: { alignItems: 'center', justifyContent: 'center' },
  frame: { borderRadius: 20, overflow: 'hidden', backgroundColor: tesselPalette.color_gray_800 },
  lowerEdge: {
    position: 'absolute',
    bottom: 0,
    width: '100%',
    padding: 16,
    flexDirection: 'row',
    alignItems: 'flex-end',
    justifyContent: 'space-between',
  },
  title: { width: '80%' },
});
