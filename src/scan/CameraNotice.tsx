import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { TesselButton } from '@/designsystem/button/TesselButton';
import { TextView } from '@/designsystem/text/TextView';
import { tesselPalette } from '@/designsystem/tokens/colors';
import { TypographyVariant } from '@/designsystem/tokens/typography';

interface Notice {
  text?: string;
  button?: { title: string; onPress: () => void };
}

/** Says inside the window why no code is read there, or what helps. */
export function CameraNotice({ text, button }: Notice) {
  return (
    <View style={styles.place}>
      {text && (
        <TextView variant={TypographyVariant.Body1} style={styles.text}>
          {text}
        </TextView>
      )}
      {button && (
        <TesselButton
          value={{ title: button.title, buttonViewType: 'OUTLINE' }}
          onClick={button.onPress}
        />
      )}
    </View>
  );
}

export const MissingPicture = () => (
  <CameraNotice text="The camera doesn't start. You can pick a picture of the code instead." />
);

/** So long a camera may take before the user is told. */
const LONGEST_START = 5_000;

/** Whether a picture that is due has failed to come; the camera view may know earlier. */
export function useMissingPicture(isDue: boolean) {
  const [hasFailed, setFailed] = useState(false);
  useEffect(() => {
    if (!isDue) {
      return undefined;
    }
    const timer = setTimeout(() => setFailed(true), LONGEST_START);
    return () => {
      clearTimeout(timer);
      setFailed(false);
    };
  }, [isDue]);
  return [hasFailed, setFailed] as const;
}

const styles = StyleSheet.create({
  place: {
    ...StyleSheet.absoluteFill,
    justifyContent: 'center',
    gap: 16,
    // Inside the window's corners.
    paddingHorizontal: 80,
    pointerEvents: 'box-none',
  },
  text: { color: tesselPalette.white, textAlign: 'center' },
});
