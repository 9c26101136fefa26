import { useEffect, useEffectEvent } from 'react';
import { StyleSheet, View } from 'react-native';
import { tesselColors } from '@/designsystem/tokens/colors';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import { ScreenType } from '@/navigation/Routes';
import type { RichActionCard } from '@/network/wire/card';
import { reportEvent } from '@/platform/analytics/EventManager';
import { usePlatformSafeArea } from '@/platform/system/insets';
import { isIOS } from '@/platform/system/platform';
import { RichActionCardView } from '@/serverPages/cards/RichActionCardView';

interface Props {
  /** "BottomSheet" for a sheet. Any other value means a full page. */
  screenType?: string;
  errorScreenData: RichActionCard;
  /** Reported once, under the name in its `ck`. */
  errorScreenPageLoadTrackingObject?: { ck?: string; [attribute: string]: unknown };
}

/** Draws the card of an error screen on a full page or in a sheet. */
export function RenderErrorScreen({
  screenType,
  errorScreenData: card,
  errorScreenPageLoadTrackingObject: tracking,
}: Props) {
  const report = useEffectEvent(() => {
    if (tracking) {
      reportEvent('ERROR_EVENT', tracking.ck ?? 'Error_pg_ld', ['Relic', 'MoEngage'], tracking);
    }
  });
  useEffect(() => report(), []);

  const { insets } = usePlatformSafeArea();
  const isSheet = screenType === ScreenType.BottomSheet;
  // On iOS, the content of a sheet reaches into the bottom inset, so the padding keeps the card
  // clear.
  const sheetStyle = [styles.sheet, isIOS && { paddingBottom: insets.bottom }];
  return (
    <View style={isSheet ? sheetStyle : styles.page}>
      <RichActionCardView
        icon={card.icon}
        title={card.title}
        description={card.description}
        tagValue={card.tagValue}
        buttons={card.buttons}
        style={card.style}
        buttonListOrientationType={card.buttonListOrientationType}
        orientation="PORTRAIT"
        buttonContainerStyle={isSheet ? styles.sheetButtons : undefined}
      />
    </View>
  );
}

const { normalizeHorizontal, normalizeVertical } = tesselDimension;

const styles = StyleSheet.create({
  sheet: {
    backgroundColor: tesselColors.gray[50],
    gap: 20,
    paddingHorizontal: normalizeHorizontal(24),
    paddingTop: normalizeVertical(4),
  },
  page: {
    alignSelf: 'center',
    backgroundColor: tesselColors.gray[50],
    flex: 1,
    justifyContent: 'space-between',
    paddingHorizontal: normalizeHorizontal(24),
    paddingVertical: normalizeVertical(24),
    width: '100%',
  },
  sheetButtons: { marginBottom: 0 },
});
