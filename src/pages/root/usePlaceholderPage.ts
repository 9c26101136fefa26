import { useEffect, useState } from 'react';
import type { PageResponse } from '@/network/wire/PageResponse';
import { callService } from '@/platform/services/callService';

/** The built-in page that stands in for the page of this path while it loads, where there is one. */
export function usePlaceholderPage(path: string, hasPlaceholder: boolean) {
  const [placeholder, setPlaceholder] = useState<{ path: string; page?: PageResponse }>();

  useEffect(() => {
    if (!hasPlaceholder) {
      return undefined;
    }
    let isWanted = true;
    void callService('loadPlaceholderPage', path)?.then((page) => {
      if (isWanted) {
        setPlaceholder({ path, page });
      }
    });
    return () => {
      isWanted = false;
    };
  }, [path, hasPlaceholder]);

  return hasPlaceholder && placeholder?.path === path ? placeholder.page : undefined;
}
