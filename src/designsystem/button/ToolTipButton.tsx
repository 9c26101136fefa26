import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { tesselPalette } from '../tokens/tesselPalette';
import { Tooltip } from '../tooltip/Tooltip';
import type { ButtonProps } from './ButtonProps';
import { DefaultButton } from './DefaultButton';

interface Props extends ButtonProps {
  tooltipText?: string;
  verticalTooltipPosition?: string;
  horizontalTooltipPosition?: string;
}

/** Explains something; a press never calls the caller's `onClick`. */
export function ToolTipButton({
  value,
  isDisabled,
  isLoading,
  tooltipText,
  verticalTooltipPosition,
  horizontalTooltipPosition,
}: Props) {
  const [isOpen, setIsOpen] = useState(false);
  return (
    <Tooltip
      isVisible={isOpen}
      onClose={() => setIsOpen(false)}
      verticalPosition={verticalTooltipPosition}
      horizontalPosition={horizontalTooltipPosition}
      verticalShift={-40}
      content={
        <Text allowFontScaling={false} style={styles.text}>
          {tooltipText || value.toolTipText}
        </Text>
      }
    >
      <DefaultButton
        value={value}
        isDisabled={isDisabled}
        isLoading={isLoading}
        onClick={() => setIsOpen(true)}
      />
    </Tooltip>
  );
}

const styles = StyleSheet.create({
  text: {
    maxWidth: 300,
    color: tesselPalette.white,
    fontFamily: 'AnekLatin-Regular',
    fontWeight: '500',
    fontSize: 12,
    lineHeight: 16,
  },
});
