import { useIsFocused } from '@react-navigation/native';
import { useLayoutEffect } from 'react';
import { useContentControl } from '@/designsystem/layout/contentSlot';
import { ErrorBoundary } from '@/designsystem/layout/ErrorBoundary';
import { SubmitButton, type SubmitButtonProps } from './SubmitButton';

/**
 * A submit area in the slot below the page, while the page's screen is in front. Each drawing hands
 * over what its buttons do, so that they always send what is shown.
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
    // The page around the slot isn't to fail with it.
    <ErrorBoundary resetKey={area.submitButton}>
      <SubmitButton {...area} />
    </ErrorBoundary>
  );
