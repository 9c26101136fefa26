/*
 * Draws a calendar from the server's widget data and sends the chosen days with the action of the
 * pressed button. The action's answer comes back through `actionState`, and the document that it
 * may name goes to the download hook. Until both are finished, the calendar is disabled and
 * covered by a loader.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { LoadingComponent } from '@/designsystem/animation/LoadingComponent';
import type { DateRangeData, WidgetProps } from '@/network/wire/widget';
import { now } from '@/platform/chance';
import { listOf } from '@/platform/json';
import { useActionHandler } from '@/serverPages/actions/useActionHandler';
import { useSingleTap } from '@/serverPages/actions/useTapAction';
import { Calendar } from './Calendar';
import { dayOf, readDay, type Day } from './calendarDays';
import { useStatementDownload } from './useStatementDownload';

/** A calendar for choosing the days of a statement, which is then saved on the phone. */
export function TesselCalendar({ widgetData }: Pick<WidgetProps<DateRangeData>, 'widgetData'>) {
  const { minValue, maxValue, currentDate, buttonList } = widgetData;
  const actionHandler = useActionHandler();
  const tap = useSingleTap(actionHandler);
  const { actionState } = actionHandler;
  const isDownloading = useStatementDownload(actionState.data?.RESPONSE);
  // The action ends when its answer arrives, but the document named there still has to be fetched
  // and saved, so both count as loading.
  const isLoading = actionState.isLoading || isDownloading;
  // Kept in state, so the day stays the same across renders. It is the last day offered if
  // `maxValue` can't be read.
  const [today] = useState(dayOfFirstUse);

  // Without a valid first day there is no range to offer, so nothing is drawn. The hooks have to
  // stay above this return, because React needs them in the same order on each render.
  const first = readDay(minValue);
  if (!first) {
    return null;
  }
  return (
    <View>
      <Calendar
        minValue={first}
        maxValue={readDay(maxValue) ?? today}
        currentDate={readDay(currentDate)}
        buttonList={listOf(buttonList)}
        isDisabled={isLoading}
        onPress={(action, fromSelected, toSelected) =>
          tap({ ...action, params: { ...action.params, fromSelected, toSelected } })
        }
      />
      {isLoading && (
        <View style={styles.loader}>
          <LoadingComponent />
        </View>
      )}
    </View>
  );
}

let firstUse: Day | undefined;

/** Returns the UTC day on which a calendar was first shown since the app started. */
function dayOfFirstUse(): Day {
  firstUse ??= dayOf(now());
  return firstUse;
}

const styles = StyleSheet.create({
  loader: {
    ...StyleSheet.absoluteFill,
    borderRadius: 16,
    backgroundColor: 'rgba(255, 255, 255, 0.6)',
  },
});
