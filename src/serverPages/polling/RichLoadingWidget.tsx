import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { LottieView } from '@/designsystem/animation/LottieView';
import { TesselImageComponent } from '@/designsystem/image/ImageComponent';
import { useStyles } from '@/designsystem/styles/useStyles';
import { RichTextView } from '@/designsystem/text/RichTextView';
import { tesselColors } from '@/designsystem/tokens/colors';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import { TypographyVariant } from '@/designsystem/tokens/typography';
import type {
  LoadingBodyContent,
  LoadingStatus,
  LoadingWidgetData,
  PollingStatusResponse,
} from '@/network/wire/polling';
import type { WidgetProps } from '@/network/wire/widget';
import { LOTTIE_ASSETS } from '@/platform/assets/lottieAssets';
import { listOf, ownEntry, textOf } from '@/platform/json';
import type { StatusEnvelope } from './createStatusPolling';
import { LoadingDetail } from './LoadingWidget';
import { useLoadingWidgetLogic } from './useLoadingWidgetLogic';

/** A waiting screen that lists the last steps that the server has taken. */
export function RichLoadingWidget({ widgetData }: WidgetProps<LoadingWidgetData>) {
  const { currentTitle, items, data, guards } = useLoadingWidgetLogic(widgetData);
  const { updatedBody } = useRichLoadingWidget(widgetData, data);
  return (
    <View>
      {guards}
      <View style={styles.steps} aria-live="polite">
        {updatedBody.map((body, index) => (
          <LoadingBody
            key={index}
            loadingBody={body}
            isFirst={index === 0 && updatedBody.length === 2}
          />
        ))}
      </View>
      <View style={styles.texts}>
        {items.map((detail, index) => (
          <LoadingDetail key={index} detail={detail} title={currentTitle} />
        ))}
      </View>
    </View>
  );
}

export interface ShownBody {
  body: LoadingBodyContent;
  status: string;
}

/** Updates the steps on the screen with each answer. */
export function useRichLoadingWidget(
  { loadingBody }: LoadingWidgetData,
  data: StatusEnvelope | undefined,
): { updatedBody: readonly ShownBody[] } {
  const [shown, setShown] = useState(() => ({ data, bodies: nextBodies([], loadingBody) }));
  if (shown.data !== data) {
    setShown({ data, bodies: nextBodies(shown.bodies, loadingBody, data?.RESPONSE) });
  }
  return { updatedBody: shown.bodies };
}

/**
 * Shows the last two steps of an answer that lists any. Steps for which the page has brought no
 * content are left out.
 */
export function nextBodies(
  shown: readonly ShownBody[],
  loadingBody: LoadingWidgetData['loadingBody'],
  answer?: PollingStatusResponse,
): readonly ShownBody[] {
  const processing = loadingBody?.PROCESSING;
  if (shown.length === 0 && processing) {
    return [{ body: processing, status: 'PROCESSING' }];
  }
  if (answer?.actionResponseContext?.type !== 'UPDATE_POLLING_CONTEXT_RESPONSE') {
    return shown;
  }
  return listOf(answer.statusMap)
    .slice(-2)
    .flatMap(({ status = '', text }) => {
      const body = ownEntry<LoadingBodyContent>(loadingBody ?? {}, status);
      return body
        ? [{ body: { ...body, title: { ...body.title, text: textOf(text) } }, status }]
        : [];
    });
}

interface BodyProps {
  loadingBody: ShownBody;
  /** Whether this is the older of two steps, which is drawn faded. */
  isFirst: boolean;
}

export function LoadingBody({ loadingBody: { body, status }, isFirst }: BodyProps) {
  const { image, title } = body;
  const { formatImageStylesForUI } = useStyles();
  const size = isFirst ? image : undefined;
  return (
    <View style={isFirst ? styles.fadedStep : styles.step}>
      {status === ('PROCESSING' satisfies LoadingStatus) ? (
        <LottieView
          source={LOTTIE_ASSETS.CIRCLE_LOADING_LOTTIE}
          loop
          autoPlay
          width={size?.width ?? 26}
          height={size?.height ?? 26}
          style={formatImageStylesForUI(image?.style)}
        />
      ) : (
        <TesselImageComponent value={image} />
      )}
      {title && (
        <View style={[styles.text, isFirst && styles.fadedText]}>
          <RichTextView
            richTextValue={title}
            variant={TypographyVariant.Body1}
            style={!isFirst && styles.stepText}
          />
        </View>
      )}
    </View>
  );
}

const { normalizeHorizontal, normalizeVertical } = tesselDimension;

const row = {
  flexDirection: 'row',
  alignItems: 'center',
  alignSelf: 'center',
  maxWidth: '100%',
  gap: 4,
  padding: normalizeHorizontal(8),
  borderRadius: 4,
} as const;

const styles = StyleSheet.create({
  steps: { height: normalizeVertical(524), justifyContent: 'center' },
  step: { ...row, marginTop: normalizeVertical(16), backgroundColor: tesselColors.gray[200] },
  fadedStep: { ...row, backgroundImage: 'linear-gradient(180deg, #F9FAFB 28%, #FCFCFD00 84%)' },
  text: { flexShrink: 1 },
  fadedText: { opacity: 0.7 },
  stepText: { fontSize: 16, lineHeight: 26 },
  texts: { marginBottom: normalizeVertical(54) },
});
