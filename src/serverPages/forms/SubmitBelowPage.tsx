import { useIsFocused } from '@react-navigation/native';
import { useLayoutEffect } from 'react';
import { useContentControl } from '@/designsystem/layout/contentSlot';
import { ErrorBoundary } from '@/designsystem/layout/ErrorBoundary';
import { SubmitButton, type SubmitButtonProps } from './SubmitButton';

/**
 * Shows a submit area in the slot below the page while the page's screen is in front. The props are
 * handed over after each drawing, so that the buttons always send what is on screen.
 */
export function SubmitBelowPage(area: SubmitButtonProps) {
  const { setComponent, setProps } = useContentControl();
  const isFocused = useIsFocused();
  useLayoutEffect(() => (isFocused ? setComponent(Area) : undefined), [isFocused, setComponent]);
  useLayoutEffect(() => {
    if (!isFocused) {
      return undefined;
    }
    setProps({ area });
    return () => setProps();
  }, [isFocused, area, setProps]);
  return null;
}

const Area = ({ area }: { area?: SubmitButtonProps }) =>
  area && (
    // An error in the submit area must not take down the page around it.
    <ErrorBoundary resetKey={area.submitButton}>
      <SubmitButton {...area} />
    </ErrorBoundary>
  );
