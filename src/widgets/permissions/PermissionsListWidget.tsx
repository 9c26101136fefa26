import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useActionHandler } from '@/actions/useActionHandler';
import { useOneAtATime } from '@/actions/useTapAction';
import { TesselButton } from '@/designsystem/button/TesselButton';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import { push } from '@/navigation/navigationService';
import { Routes, ScreenType } from '@/navigation/Routes';
import { mayReadSms, processUserSms } from '@/network/processUserSms';
import type { PermissionsListData } from '@/network/wire/showcase';
import type { WidgetProps } from '@/network/wire/widget';
import { CardList } from '@/pages/list/CardList';
import { limitWait, unawaited } from '@/platform/async';
import { watchAccess } from '@/session/session';
import { askForMissing, checkList, type PermissionList } from './permissionSteps';

/** The permissions that a feature needs. The way on opens once the mandatory ones are given. */
export function PermissionsListWidget({ widgetData, dataId }: WidgetProps<PermissionsListData>) {
  const { value, action } = widgetData.submitButton ?? {};
  const { handler, actionState, isCalling } = useActionHandler();
  const [list, setList] = useState<PermissionList>();
  const startAlone = useOneAtATime();
  const beginRun = useRuns();

  const goOn = async () => action && handler(action, { mode: 'clear' });

  const follow = (next: PermissionList) => {
    setList(next);
    if (next.next === 'SETTINGS') {
      push(Routes.ErrorScreen, {
        url: '/errorPage/goToSettings',
        screenType: ScreenType.BottomSheet,
      });
    } else if (next.next === 'GO_ON') {
      unawaited(goOn);
    }
  };

  const checkAnew = useEffectEvent(async () => {
    const isWanted = beginRun();
    const checked = await checkList(widgetData.renderableComponents);
    if (isWanted()) {
      // A page that is fetched again has new cards to show, but leads on by itself only once.
      (list ? setList : follow)(checked);
    }
  });
  useEffect(() => {
    if (Array.isArray(widgetData.renderableComponents)) {
      unawaited(() => checkAnew());
    }
  }, [widgetData]);

  const ask = async (listed: PermissionList) => {
    const isWanted = beginRun();
    const couldReadSms = await limitWait(mayReadSms()).catch(() => false);
    const answered = await askForMissing(listed);
    if (isWanted()) {
      if (answered.next === 'GO_ON' && !couldReadSms) {
        unawaited(processUserSms);
      }
      follow(answered);
    }
  };

  const tap = (listed: PermissionList) => {
    if (!isCalling()) {
      startAlone(() => (listed.missing.length > 0 ? ask(listed) : goOn()));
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
 * The system may take any time to answer, or never do. What it says counts only if nothing has begun
 * since, the view is still there, and the user hasn't left or locked the app.
 */
function useRuns(): () => () => boolean {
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
    const mayOpen = watchAccess();
    return () => own === run.current && mayOpen();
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
