import { useState, type Dispatch, type PropsWithChildren, type SetStateAction } from 'react';
import {
  ContentControlContext,
  type ComponentData,
  type ContentControl,
} from './useContentControl';

/** Holds what a view deep inside a page wants drawn below the page's body. */
export function ContentComponentProvider({ children }: PropsWithChildren) {
  const [componentData, setComponentData] = useState<ComponentData>();
  const [componentProps, setProps] = useState<object>();
  // Made once: effects that fill the slot depend on it.
  const [setComponent] = useState(() => registerIn(setComponentData));

  return (
    <ContentControlContext value={{ componentData, componentProps, setComponent, setProps }}>
      {children}
    </ContentControlContext>
  );
}

function registerIn(
  setComponentData: Dispatch<SetStateAction<ComponentData | undefined>>,
): ContentControl['setComponent'] {
  return (component, metaData) => {
    const registration: ComponentData = { component, metaData };
    setComponentData(registration);
    // By then another screen may have filled the slot with its own button.
    return () => setComponentData((held) => (held === registration ? undefined : held));
  };
}
