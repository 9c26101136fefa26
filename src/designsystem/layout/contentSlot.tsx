import {
  createContext,
  useCallback,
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
  /** Gives the slot's component its properties, or takes back those that this very view has given. */
  setProps: (props?: object) => void;
}

interface SlotControl extends Omit<ContentControl, 'setProps'> {
  setPropsOf: (owner: object, props?: object) => void;
}

/**
 * A place outside of a view that fills it: the provider stands around both, and `Content` where the
 * component is to be drawn.
 */
export function createContentSlot() {
  const ControlContext = createContext<SlotControl | undefined>(undefined);

  function useControl(): ContentControl {
    const control = useContext(ControlContext);
    const [owner] = useState(() => ({}));
    const setPropsOf = control?.setPropsOf;
    const setProps = useCallback(
      (props?: object) => setPropsOf?.(owner, props),
      [setPropsOf, owner],
    );
    if (!control) {
      throw new Error('useRenderControl must be used within a RenderControlProvider');
    }
    const { componentData, componentProps, setComponent } = control;
    return { componentData, componentProps, setComponent, setProps };
  }

  function Provider({ children }: PropsWithChildren) {
    const [componentData, setComponentData] = useState<ComponentData>();
    const [given, setGiven] = useState<{ owner: object; props: object }>();
    // Both are made once: effects that fill the slot depend on them.
    const [setComponent] = useState(() => (component: SlotComponent, metaData?: unknown) => {
      const registration: ComponentData = { component, metaData };
      setComponentData(registration);
      // By then another screen may have filled the slot with its own button.
      return () => setComponentData((held) => (held === registration ? undefined : held));
    });
    const [setPropsOf] = useState(() => (owner: object, props?: object) => {
      setGiven((held) => (props ? { owner, props } : held?.owner === owner ? undefined : held));
    });

    return (
      <ControlContext
        value={{ componentData, componentProps: given?.props, setComponent, setPropsOf }}
      >
        {children}
      </ControlContext>
    );
  }

  function Content() {
    const { componentData, componentProps } = useControl();
    if (!componentData) {
      return null;
    }
    const Component = componentData.component as FunctionComponent<object>;
    return <Component {...componentProps} />;
  }

  return { Provider, useControl, Content };
}

const bottomBar = createContentSlot();

/** Holds what a view deep inside a page wants drawn below the page's body. */
export const ContentComponentProvider = bottomBar.Provider;

/** Lets a view fill the slot below the page's body. */
export const useContentControl = bottomBar.useControl;

/** Draws what a view of the page has put into the slot, if anything. */
export const ContentComponent = bottomBar.Content;
