import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { TesselButton } from '@/designsystem/button/TesselButton';
import { tesselPalette } from '@/designsystem/tokens/colors';
import { tesselTypoGraphy } from '@/designsystem/tokens/typography';

interface StoreSectionProps {
  title: string;
  /** What is done by which button. */
  buttons: Readonly<Record<string, () => void>>;
  children: ReactNode;
}

export function StoreSection({ title, buttons, children }: StoreSectionProps) {
  return (
    <View style={styles.section}>
      <Text role="heading" style={styles.title}>
        {title}
      </Text>
      {children}
      <View style={styles.buttons}>
        {Object.entries(buttons).map(([name, onClick]) => (
          <TesselButton
            key={name}
            value={{ title: name, buttonViewType: 'OUTLINE' }}
            onClick={onClick}
          />
        ))}
      </View>
    </View>
  );
}

export function StoreLine({ children }: { children: ReactNode }) {
  return <Text style={styles.line}>{children}</Text>;
}

const styles = StyleSheet.create({
  section: { gap: 4 },
  title: { ...tesselTypoGraphy.heading6.semibold, color: tesselPalette.color_gray_800 },
  line: { ...tesselTypoGraphy.body2.regular, color: tesselPalette.color_gray_600 },
  buttons: { gap: 8, marginTop: 8 },
});
