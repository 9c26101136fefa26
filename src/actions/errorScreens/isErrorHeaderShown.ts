import { ScreenType } from '@/navigation/ScreenType';
import { ErrorScreenType } from './ErrorScreenType';

const withHeader: readonly string[] = [
  ErrorScreenType.SOMETHING_WENT_WRONG,
  ErrorScreenType.LOW_CONNECTIVITY,
  ErrorScreenType.SOMETHING_WENT_WRONG_GO_BACK,
];

/** Full pages that a page of the app has led to offer the way back in their header. */
export function isErrorHeaderShown(errorScreenType?: string, screenType?: string): boolean {
  return withHeader.includes(errorScreenType ?? '') && screenType !== ScreenType.BottomSheet;
}
