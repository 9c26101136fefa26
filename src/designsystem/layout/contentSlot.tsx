import {
  createContext,
  useCallback,
  useContext,
  useState,
  type FunctionComponent,
  type PropsWithChildren,
} from 'react';

/** Any component. The slot draws it with the props that were last given to `setProps`. */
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
  /** Sets the props of the slot's component. Without props, it removes those of this view. */
  setProps: (props?: object) => void;
}

interface SlotControl extends Omit<ContentControl, 'setProps'> {
  setPropsOf: (owner: object, props?: object) => void;
}

/**
 * Creates a slot that a view elsewhere in the tree can fill. `Content` marks where the component is
 * drawn, and `Provider` has to be around both.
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
    const [current, setCurrent] = useState<{ owner: object; props: object }>();
    // The two functions must never change, because effects that fill the slot depend on them.
    const [setComponent] = useState(() => (component: SlotComponent, metaData?: unknown) => {
      const registration: ComponentData = { component, metaData };
      setComponentData(registration);
      // By the time this is called, another screen may have put its own component into the slot.
      return () => setComponentData((held) => (held === registration ? undefined : held));
    });
    const [setPropsOf] = useState(() => (owner: object, props?: object) => {
      setCurrent((held) => (props ? { owner, props } : held?.owner === owner ? undefined : held));
    });

    return (
      <ControlContext
        value={{ componentData, componentProps: current?.props, setComponent, setPropsOf }}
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

/** Goes around a page, so that a view deep inside can draw something below the page's body. */
export const ContentComponentProvider = bottomBar.Provider;

/** Lets a view fill the slot below the page's body. */
export const useContentControl = bottomBar.useControl;

/** Draws the content of that slot, if a view has filled it. */
export const ContentComponent = bottomBar.Content;
