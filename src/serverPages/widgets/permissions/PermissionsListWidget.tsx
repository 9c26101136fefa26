import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { TesselButton } from '@/designsystem/button/TesselButton';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import { push } from '@/navigation/navigationService';
import { Routes, ScreenType } from '@/navigation/Routes';
import { mayReadSms, processUserSms } from '@/network/processUserSms';
import type { PermissionsListData } from '@/network/wire/showcase';
import type { WidgetProps } from '@/network/wire/widget';
import { unawaited } from '@/platform/async';
import { usePageWait } from '@/platform/ui/lazyView';
import { useActionHandler } from '@/serverPages/actions/useActionHandler';
import { useOneAtATime } from '@/serverPages/actions/useTapAction';
import { CardList } from '@/serverPages/pages/list/CardList';
import { watchAccess } from '@/session/session';
import type { Verdict } from './permissionRules';
import { askForMissing, checkList, type PermissionList } from './permissionSteps';

/** The permissions that a feature needs. Its action runs once the mandatory ones are granted. */
export function PermissionsListWidget({ widgetData, dataId }: WidgetProps<PermissionsListData>) {
  const { value, action } = widgetData.submitButton ?? {};
  const { handler, actionState, isCalling } = useActionHandler();
  const [list, setList] = useState<PermissionList>();
  const startAlone = useOneAtATime();
  const beginCheck = useLatestRun();
  const beginRequest = useLatestRun();
  usePageWait(!list && Array.isArray(widgetData.renderableComponents));

  const follow = async (next: Verdict['next']) => {
    if (next === 'SETTINGS') {
      push(Routes.ErrorScreen, {
        url: '/errorPage/goToSettings',
        screenType: ScreenType.BottomSheet,
      });
    } else if (next === 'GO_ON' && action) {
      await handler(action, { mode: 'clear' });
    }
  };

  const checkAgain = useEffectEvent(async () => {
    const isWanted = beginCheck();
    const mayOpen = watchAccess();
    const checked = await checkList(widgetData.renderableComponents);
    if (isWanted()) {
      setList(checked);
      // When the page is fetched again, its new cards are shown, but the next step isn't repeated.
      if (!list && mayOpen()) {
        await follow(checked.next);
      }
    }
  });
  useEffect(() => {
    if (Array.isArray(widgetData.renderableComponents)) {
      unawaited(() => checkAgain());
    }
  }, [widgetData]);

  const ask = async (listed: PermissionList) => {
    const isWanted = beginRequest();
    const mayOpen = watchAccess();
    const couldReadSms = await mayReadSms();
    const answered = await askForMissing(listed);
    if (isWanted()) {
      // The page may have been fetched again meanwhile, and may have new cards.
      setList((latest) => latest && { ...latest, ...answered });
      if (mayOpen()) {
        if (answered.next === 'GO_ON' && !couldReadSms) {
          unawaited(processUserSms);
        }
        await follow(answered.next);
      }
    }
  };

  const tap = (listed: PermissionList) => {
    if (!isCalling()) {
      startAlone(() => (listed.missing.length > 0 ? ask(listed) : follow('GO_ON')));
    }
  };

  return list && list.permissions.length > 0 ? (
    <View style={styles.column}>
      <CardList items={cardsOf(list)} dataId={dataId} />
      {value && (
        <TesselButton value={value} isLoading={actionState.isLoading} onClick={() => tap(list)} />
      )}
    </View>
  ) : null;
}

/**
 * The system may answer late or never, so the view has to know which answers still count. The
 * returned function begins a run. It gives the caller a check, which returns true until the next
 * run begins or the view is removed.
 */
function useLatestRun(): () => () => boolean {
  const run = useRef(0);
  useEffect(
    () => () => {
      run.current += 1;
    },
    [],
  );
  return () => {
    run.current += 1;
    const own = run.current;
    return () => own === run.current;
  };
}

const cardsOf = ({ permissions, results }: PermissionList) =>
  permissions.map(({ item, name }) => ({
    ...item,
    value: { ...item.value, isPermissionGranted: results[name] === 'granted' },
  }));

const styles = StyleSheet.create({
  column: {
    flex: 1,
    justifyContent: 'space-between',
    gap: tesselDimension.normalizeVertical(12),
  },
});
