import { fireEvent, render, screen } from '@testing-library/react-native';
import type { BentoCard, BentoGridData } from '@/network/wire/showcase';
import { EventManager } from '@/platform/analytics/EventManager';
import { played } from '@/testing/lottiePlayer';
import { bentoGrid } from './bentoGrid';
import { BentoGridWidget } from './BentoGridWidget';

const square: BentoGridData = { noOfRows: 2, noOfColumns: 2, gutter: 8 };
const span = (statingRow: number, statingCol: number, rowSpan: number, columnSpan: number) => ({
  statingRow,
  statingCol,
  rowSpan,
  columnSpan,
});

test.each<[string, BentoCard['cardSpan'], object | undefined]>([
  ['one cell', span(1, 1, 1, 1), { left: 168, top: 124, width: 160, height: 116 }],
  ['two columns', span(0, 0, 1, 2), { left: 0, top: 0, width: 328, height: 116 }],
  [
    'a cell named by texts',
    { statingRow: '0', statingCol: '1' } as object,
    { left: 168, top: 0, width: 160, height: 116 },
  ],
  ['no named cell', undefined, { left: 0, top: 0, width: 160, height: 116 }],
  ['more than the grid has', span(1, 1, 5, 5), { left: 168, top: 124, width: 160, height: 116 }],
  ['a cell outside the grid', span(2, 0, 1, 1), undefined],
])('a card on %s (%j) is placed at %j', (_, cardSpan, place) => {
  const grid = bentoGrid(square, 328);
  expect(grid).toMatchObject({ width: 328, height: 240 });
  expect(grid.place(cardSpan)).toEqual(place);
});

test('a grid without rows is empty', () => {
  const grid = bentoGrid({ ...square, noOfRows: 0 }, 328);
  expect(grid).toMatchObject({ width: 328, height: 0 });
  expect(grid.place(span(0, 0, 1, 1))).toBeUndefined();
});

test('each animation plays twice, and an unknown animation draws nothing', async () => {
  const cardsData = ['BENTO_CARD_INIT', 'SUCCESS', 'constructor'].map((source, column) => ({
    cardSpan: span(0, column, 1, 1),
    value: { type: 'LottieValue', source },
  }));
  await render(<BentoGridWidget widgetData={{ ...square, noOfColumns: 3, cardsData }} />);
  const players = screen.container.queryAll(({ type }) => type === 'LottieView');
  expect(players).toHaveLength(2);
  for (const player of players) {
    await fireEvent(player, 'animationLoaded');
    for (let time = 0; time < 3; time += 1) {
      await fireEvent(player, 'animationFinish', false);
    }
  }
  expect(played.mock.calls).toEqual([[], []]);
});

test('the grid reports each time it shows new data, only to the engagement service', async () => {
  const report = jest.spyOn(EventManager, 'triggerGenericClientEvent').mockImplementation();
  const tracking = { ck: 'bento', pn: 'Home' };
  await render(<BentoGridWidget widgetData={square} dataId="1" />);
  expect(report).not.toHaveBeenCalled();
  await screen.rerender(<BentoGridWidget widgetData={square} dataId="1" tracking={tracking} />);
  await screen.rerender(<BentoGridWidget widgetData={square} dataId="2" tracking={tracking} />);
  const event = { eventName: 'bento_view', eventType: 'WIDGET_VIEW', params: tracking };
  expect(report.mock.calls).toEqual([
    [event, ['MoEngage']],
    [event, ['MoEngage']],
  ]);
});
