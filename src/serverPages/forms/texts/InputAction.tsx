import { useEffect, useRef, useState } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';
import { Tooltip } from '@/designsystem/button/ToolTipButton';
import { RichTextView } from '@/designsystem/text/RichTextView';
import { tesselPalette } from '@/designsystem/tokens/colors';
import { TypographyVariant } from '@/designsystem/tokens/typography';
import type { RichTextValue } from '@/network/wire/value';
import type { CommonProps } from './commonProps';

/** The text or button at the end of an input. A button only works if it opens a tooltip. */
export function InputAction({ commonProps }: { commonProps: CommonProps }) {
  const { next, tooltipText, viewType } = commonProps;
  if (!next?.value) {
    return null;
  }
  return viewType === 'TOOLTIP' ? (
    <TooltipAction value={next.value} tooltipText={tooltipText} />
  ) : (
    <ActionText value={next.value} />
  );
}

interface ActionTextProps {
  value: RichTextValue;
  onPress?: () => void;
}

function ActionText({ value, onPress }: ActionTextProps) {
  return (
    <RichTextView
      richTextValue={value}
      variant={TypographyVariant.Body2}
      icon={value.icon}
      onAction={onPress}
    />
  );
}

function TooltipAction({ value, tooltipText }: ActionTextProps & { tooltipText?: RichTextValue }) {
  const [isOpen, setOpen] = useState(false);
  const isPendingAfterKeyboard = useRef(false);

  useEffect(() => {
    const subscription = Keyboard.addListener('keyboardDidHide', () => {
      if (isPendingAfterKeyboard.current) {
        isPendingAfterKeyboard.current = false;
        setOpen(true);
      }
    });
    return () => subscription.remove();
  }, []);

  function open() {
    // The page moves while the keyboard closes, so the tooltip opens only after that.
    if (Keyboard.isVisible()) {
      isPendingAfterKeyboard.current = true;
      Keyboard.dismiss();
    } else {
      setOpen(true);
    }
  }

  const buttonStyle = value.actionButtons?.[0]?.value?.style;
  return (
    <Tooltip
      isVisible={isOpen}
      onClose={() => setOpen(false)}
      verticalShift={-20}
      content={
        <RichTextView
          richTextValue={tooltipText}
          variant={TypographyVariant.Body2}
          style={{ color: tooltipText?.textColor ?? tesselPalette.white }}
        />
      }
    >
      <View
        style={[
          styles.anchor,
          { width: Number(buttonStyle?.width) || 24, height: Number(buttonStyle?.height) || 24 },
        ]}
      >
        <ActionText value={value} onPress={open} />
      </View>
    </Tooltip>
  );
}

const styles = StyleSheet.create({ anchor: { paddingStart: 20 } });
