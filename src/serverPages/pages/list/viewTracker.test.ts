/*
 * Checks which callbacks the tracker calls when reports of visible slots arrive, when listeners
 * are added or removed, and when slots get other data. Both tests collect the calls in an array
 * and compare their order too.
 */
import { createViewTracker, slotKey } from './viewTracker';

const report = (...dataIds: string[]) => ({
  viewableItems: dataIds.map((dataId) => ({ item: { dataId }, key: dataId, isViewable: true })),
});

test('listeners are told when their slots appear on the screen and when they leave it', () => {
  const tracker = createViewTracker();
  const heard: string[] = [];
  const listen = (dataId: string, name = dataId) =>
    tracker.addViewTrackerListener(
      dataId,
      () => heard.push(`${name} shown`),
      () => heard.push(`${name} hidden`),
    );
  // Empties the shared array first, so each result holds only the calls caused by the latest
  // report.
  const hear = (...dataIds: string[]) => {
    heard.length = 0;
    tracker.onViewableItemsChanged(report(...dataIds));
    return heard;
  };

  const first = listen('a');
  expect(hear('a', 'b')).toEqual(['a shown']);
  expect(hear('a')).toEqual([]);
  // An empty report hides nothing. The listener of 'a' is only told once a report names other
  // slots.
  expect(hear()).toEqual([]);
  expect(hear('b')).toEqual(['a hidden']);

  // The last report showed 'b', so a late listener is told at once, without another report.
  listen('b', 'late b');
  expect(heard).toEqual(['a hidden', 'late b shown']);

  listen('a', 'second a');
  // Only the newer listener of 'a' is called, although the first was not removed.
  expect(hear('a')).toEqual(['second a shown', 'late b hidden']);
  first.remove();
  // Removing the first listener also silenced the second one for the same id, so no 'second a
  // hidden' is expected.
  expect(hear('b')).toEqual(['late b shown']);
  tracker.removeAllViewTrackerListener();
  expect(hear('a')).toEqual([]);
});

test('a slot that gets other data still counts as on screen, with or without an element id', () => {
  const tracker = createViewTracker();
  const slot = (elementId: string | undefined, dataId: string) => ({ elementId, dataId });
  const shown = [slot('films', 'old films'), slot(undefined, 'old offers')];
  tracker.onViewableItemsChanged({
    viewableItems: shown.map((item, index) => ({
      item,
      key: slotKey(item, index),
      isViewable: true,
    })),
  });
  const heard: string[] = [];
  for (const dataId of ['new films', 'new offers', 'bills']) {
    tracker.addViewTrackerListener(dataId, () => heard.push(dataId));
  }
  // The first slot is recognised by its element id and the second by its position. The third is
  // new, so its listener hears nothing.
  tracker.onSlotsChanged([
    slot('films', 'new films'),
    slot(undefined, 'new offers'),
    slot('bills', 'bills'),
  ]);
  expect(heard).toEqual(['new films', 'new offers']);
});
