import {
  createContext,
  useContext,
  useState,
  type FunctionComponent,
  type PropsWithChildren,
} from 'react';

/** Any component: the slot draws it with whatever was given to `setProps`. */
type SlotComponent = FunctionComponent<never>;

interface ComponentData {
  component: SlotComponent;
  metaData?: unknown;
}

export interface ContentControl {
  componentData: ComponentData | undefined;
  componentProps: object | undefined;
  /** Draws the component in the slot until the returned function is called. */
  setComponent: (component: SlotComponent, metaData?: unknown) => () => void;
  /** The properties stay when the component goes, and the next one is drawn with them. */
  setProps: (props?: object) => void;
}

const ContentControlContext = createContext<ContentControl | undefined>(undefined);

/** Lets a view fill the slot below the page's body. */
export function useContentControl(): ContentControl {
  const control = useContext(ContentControlContext);
  if (!control) {
    throw new Error('useRenderControl must be used within a RenderControlProvider');
  }
  return control;
}

/** Holds what a view deep inside a page wants drawn below the page's body. */
export function ContentComponentProvider({ children }: PropsWithChildren) {
  const [componentData, setComponentData] = useState<ComponentData>();
  const [componentProps, setProps] = useState<object>();
  // Made once: effects that fill the slot depend on it.
  const [setComponent] = useState(() => (component: SlotComponent, metaData?: unknown) => {
    const registration: ComponentData = { component, metaData };
    setComponentData(registration);
    // By then another screen may have filled the slot with its own button.
    return () => setComponentData((held) => (held === registration ? undefined : held));
  });

  return (
    <ContentControlContext value={{ componentData, componentProps, setComponent, setProps }}>
      {children}
    </ContentControlContext>
  );
}

/** Draws what a view of the page has put into the slot, if anything. */
export function ContentComponent() {
  const { componentData, componentProps } = useContentControl();
  if (!componentData) {
    return null;
  }
  const Component = componentData.component as FunctionComponent<object>;
  return <Component {...componentProps} />;
}
