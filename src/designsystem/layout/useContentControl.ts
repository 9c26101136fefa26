import { createContext, useContext, type FunctionComponent } from 'react';

/** Any component: the slot draws it with whatever was given to `setProps`. */
export type SlotComponent = FunctionComponent<never>;

export interface ComponentData {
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

export const ContentControlContext = createContext<ContentControl | undefined>(undefined);

/** Lets a view fill the slot below the page's body. */
export function useContentControl(): ContentControl {
  const control = useContext(ContentControlContext);
  if (!control) {
    throw new Error('useRenderControl must be used within a RenderControlProvider');
  }
  return control;
}
