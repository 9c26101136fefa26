import type { HeaderValue } from './HeaderValue';
import type { RenderableComponent } from './RenderableComponent';

export interface PageTitleData {
  pageTitle?: RenderableComponent<HeaderValue>;
}
