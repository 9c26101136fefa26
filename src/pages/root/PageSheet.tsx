import type { LayoutChoice } from './chooseLayout';
import { PageError } from './PageError';
import { WrappedMultiWidgetPage } from '../list/MultiWidgetPage';

import { LoadingComponent } from '@/designsystem/animation/LoadingComponent';
import { BottomSheetPage } from '@/designsystem/sheet/BottomSheetPage';
import { drawableStyle } from '@/designsystem/styles/drawableStyle';
import { goBack } from '@/navigation/navigationService';

import type { PageRouteParams } from '@/network/wire/PageRouteParams';
import type { PageResponse } from '@/network/wire/PageResponse';

interface Props {
  content: Extract<LayoutChoice, { kind: 'SHEET' }>['content'];
  params: PageRouteParams;
  page?: PageResponse;
  errorType?: string;
}

/** A page in a sheet over the screen before it. */
export function PageSheet({ content, params, page, errorType }: Props) {
  const contents = {
    PAGE: <WrappedMultiWidgetPage pageData={page} />,
    LOADER: <LoadingComponent noNavBarChange />,
    ERROR: <PageError errorType={errorType} screenType={params.screenType} url={params.url} />,
    NOTHING: null,
  };
  return (
    <BottomSheetPage
      onClose={goBack}
      canDismissBottomSheet={params.canDismissBottomSheet ?? true}
      customInnerContainerStyle={drawableStyle(page?.pageData?.layoutParams)}
    >
      {contents[content]}
    </BottomSheetPage>
  );
}
