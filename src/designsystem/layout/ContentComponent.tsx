import type { FunctionComponent } from 'react';
import { useContentControl } from './useContentControl';

/** Draws what a view of the page has put into the slot, if anything. */
export function ContentComponent() {
  const { componentData, componentProps } = useContentControl();
  if (!componentData) {
    return null;
  }
  const Component = componentData.component as FunctionComponent<object>;
  return <Component {...componentProps} />;
}
