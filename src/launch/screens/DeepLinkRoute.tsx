import { useEffect, useEffectEvent } from 'react';
import { openInPlaceOf } from '@/navigation/navigationService';
import { Routes } from '@/navigation/Routes';
import type { PageRouteParams } from '@/network/wire/PageRouteParams';
import { EntrySpinner } from './EntrySpinner';

interface Props {
  route: { params?: Partial<PageRouteParams> };
}

/** Gives way to the page that a link names. */
export function DeepLinkRoute({ route: { params = {} } }: Props) {
  const open = useEffectEvent(() => {
    const path = `/${(params.url ?? '').replace(/^https?:\/\/[^/?#]*/i, '').replace(/^\//, '')}`;
    openInPlaceOf(Routes.DeepLinkRoute, {
      name: Routes.Home,
      key: path,
      params: { ...params, url: path },
    });
  });
  useEffect(() => open(), []);
  return <EntrySpinner />;
}
