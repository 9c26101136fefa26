import { useIsFocused } from '@react-navigation/native';
import { useEffect, type PropsWithChildren, type ReactNode } from 'react';
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { KeyboardAvoidingWrapper } from '@/designsystem/layout/safeArea';
import type { PageData } from '@/network/wire/page';
import type { HeaderValue } from '@/network/wire/value';
import { useKeyboardHeight } from '@/platform/system/insets';
import { isAndroid } from '@/platform/system/platform';
import { SystemBarManager } from '@/platform/system/SystemBarManager';
import { actuatedNormalize, windowHeight } from '@/platform/system/windowSize';
import { WidgetContainer } from '@/serverPages/pages/list/WidgetContainer';
import { Header } from '@/serverPages/widgets/Header';

interface Props extends PropsWithChildren {
  /** The name and address of the payee. */
  header?: HeaderValue;
  onHeaderPress?: () => void;
  /** Drawn between the header and the amount. */
  belowHeader?: ReactNode;
  pageData?: PageData;
}

/** The layout of all amount pages: the payee, the amount with its button, and the page's footer. */
export function AmountPageLayout({
  header,
  onHeaderPress,
  belowHeader,
  pageData,
  children,
}: Props) {
  useLightStatusBar();
  return (
    <>
      <ScrollView
        style={styles.filling}
        contentContainerStyle={styles.content}
        keyboardShouldPersistTaps="handled"
      >
        <KeyboardAvoidingWrapper
          style={styles.filling}
          keyboardVerticalOffset={actuatedNormalize(90)}
        >
          {header && (
            <Pressable
              role={onHeaderPress && 'button'}
              disabled={!onHeaderPress}
              onPress={onHeaderPress}
              style={styles.header}
            >
              <Header value={header} titleStyle={titleStyle} subTextStyle={subtitleStyle} />
            </Pressable>
          )}
          {belowHeader}
          {children}
        </KeyboardAvoidingWrapper>
      </ScrollView>
      <Footer {...pageData} />
    </>
  );
}

function Footer({ footer, pageHash = '' }: PageData) {
  // On Android the app's container ends above the keyboard, and the amount needs that room.
  const isHidden = useKeyboardHeight() > 0 && isAndroid;
  return (
    footer &&
    !isHidden && (
      <View>
        <WidgetContainer widget={footer} dataId={pageHash} />
      </View>
    )
  );
}

function useLightStatusBar(): void {
  const isInFront = useIsFocused();
  useEffect(() => {
    if (isInFront) {
      SystemBarManager.setStatusBarTheme();
    }
  }, [isInFront]);
}

const isHighWindow = windowHeight > 750;
const titleStyle = isHighWindow
  ? { fontSize: 24, lineHeight: 28 }
  : { fontSize: 20, lineHeight: 24 };
const subtitleStyle = isHighWindow
  ? { fontSize: 14, lineHeight: 18 }
  : { fontSize: 12, lineHeight: 16 };

const styles = StyleSheet.create({
  filling: { flex: 1 },
  // As high as the placeholders for name and address, so that the amount doesn't move.
  header: { minHeight: 52 },
  content: { flexGrow: 1, paddingTop: 8, paddingHorizontal: 24 },
});
