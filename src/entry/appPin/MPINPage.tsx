import { useEffect } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import { ErrorBoundary } from '@/designsystem/layout/ErrorBoundary';
import { KeyboardAvoidingWrapper } from '@/designsystem/layout/safeArea';
import { tesselTypoGraphy } from '@/designsystem/tokens/typography';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import { NavigationManager, reportEvent } from '@/platform/analytics/EventManager';
import { newId, now } from '@/platform/chance';
import { usePlatformSafeArea } from '@/platform/system/insets';
import { isIOS } from '@/platform/system/platform';
import { Header } from '@/serverPages/widgets/Header';
import type { MPINPageTypes } from '@/session/appPin';
import { MPINPageTrackingData, MPINPageUtil } from './appPinPages';
import { MPINInput } from './MPINInput';

interface Props {
  route: { params?: Partial<PageRouteParams> };
}

/** The height of the navigator's header on a phone, without the status bar above it. */
const HEADER_HEIGHT = 44;

/** The page on which the app PIN is set, confirmed, entered or changed. */
export function MPINPage({ route: { params } }: Props) {
  const { MPINPageType: page, retAction, navigationMode } = params ?? {};
  const { top, bottom } = usePlatformSafeArea().insets;
  usePinPageEvent(page);
  if (!page) {
    return null;
  }
  const data = MPINPageUtil.SelectPageData(page);
  return (
    <ErrorBoundary>
      <KeyboardAvoidingWrapper style={styles.filling} keyboardVerticalOffset={top + HEADER_HEIGHT}>
        {/* On a small phone, the page doesn't fit above the keyboard. */}
        <ScrollView
          contentContainerStyle={[styles.page, { paddingBottom: Math.max(24, bottom) }]}
          // On iOS, a tap beside the field is the only way to close the keyboard.
          keyboardShouldPersistTaps={isIOS ? 'handled' : 'always'}
          alwaysBounceVertical={false}
        >
          <Header value={data.header} titleStyle={tesselTypoGraphy.heading5.bold} />
          {/* The key resets the digits and the attempts when the type of the page changes. */}
          <MPINInput
            key={page}
            mpinPageData={data}
            mpinPageType={page}
            retAction={retAction}
            navigationMode={navigationMode}
          />
        </ScrollView>
      </KeyboardAvoidingWrapper>
    </ErrorBoundary>
  );
}

function usePinPageEvent(page: MPINPageTypes | undefined): void {
  useEffect(() => {
    if (!page) {
      return;
    }
    const { pn, pgid } = MPINPageTrackingData[page] ?? MPINPageTrackingData.EnterMPINPage;
    NavigationManager.setNavigationContext({ pn, pgid, baseImpressionId: newId() });
    reportEvent('Page_Load', `${pn}_pg_ld`, ['ALL'], { delay: 0, t: now() });
  }, [page]);
}

const styles = StyleSheet.create({
  filling: { flex: 1 },
  page: { flexGrow: 1, paddingHorizontal: 24, paddingTop: 8 },
});
