/*
 * Checks the content that the catalogue returns for an error type, on both systems and for pages
 * and sheets. Some texts and actions are chosen by platform while the modules load, so tests about
 * a system get their functions from `builderOn`, and the others use the normal import.
 */
import { loadAs } from '@/testing/phoneVariants';
import {
  ClientErrorScreenPageBuilder,
  ErrorScreenPageData,
  ErrorScreenType,
} from './errorCatalogue';
import { ErrorSheetDescriptionStyle, ErrorSheetTitleStyle } from './errorScreenStyles';

/**
 * The `require` calls must stay inside the callback. A module imported at the top has already made
 * its platform choices.
 */
const builderOn = (system: 'android' | 'ios') =>
  loadAs(system, () => ({
    ...(require('./errorCatalogue') as typeof import('./errorCatalogue')),
    ...(require('./getErrorScreenData') as typeof import('./getErrorScreenData')),
  }));

test.each([
  [
    'android',
    'Check if the selected SIM has an active SMS pack and internet connection',
    undefined,
  ],
  ['ios', 'There was an issue while sending SMS.', 34],
] as const)('on %s, the error screen for a failed SMS says "%s"', (system, text, marginBottom) => {
  const { style, description } = builderOn(system).ClientErrorScreenPageBuilder(
    'SMS_FAILURE',
    undefined,
    34,
  );
  expect(description?.value?.text).toBe(text);
  // Only iOS turns the inset of 34 into a margin. On Android, the argument has no effect.
  expect(style?.marginBottom).toBe(marginBottom);
});

test.each([
  ['android', 'SWITCHED_APP', 'NAVIGATION', '/upi/onboard/sim_select'],
  ['ios', 'SWITCHED_APP', 'KVUPI__SIM_BINDING', undefined],
  ['android', 'NO_SIM', 'NAVIGATION', '/upi/onboard/sim_select'],
  ['ios', 'NO_SIM', 'NAVIGATION', '/upi/onboard/sim_select'],
] as const)('on %s, the button of %s runs the action %s', (system, screenType, type, url) => {
  const { buttons } = builderOn(system).ClientErrorScreenPageBuilder(screenType);
  // `toMatchObject` ignores further fields, so the row without an address doesn't prove that the
  // action has none.
  expect(buttons?.[0]?.action).toMatchObject({
    type,
    ...(url && { url }),
    tracking: { en: 'DBErrorCTAClicked_wd_it', DBErrorCTAClicked: 'TryAgain' },
  });
});

test.each([
  ['android', ['Exit', 'Open settings']],
  ['ios', [undefined, 'Open settings']],
] as const)('on %s, the settings card has the buttons %o', (system, titles) => {
  const { buttons } = builderOn(system).getErrorScreenData('settings', true);
  // On iOS, the first button stays in the list but has no title, so there are still two entries.
  expect(buttons?.map(({ value }) => value?.title)).toEqual(titles);
});

test('an error in a sheet has its own styles, and the card for the full page isn’t changed', () => {
  // The copy is taken before the first sheet is built. Compared with the live object, a card
  // changed by mistake would match itself.
  const before = structuredClone(ErrorScreenPageData);
  for (const type of Object.values(ErrorScreenType)) {
    const { icon, title, description } = ClientErrorScreenPageBuilder(type, 'BottomSheet');
    expect(icon && [icon.width, icon.height]).toEqual(before[type].icon && [132, 132]);
    expect([title?.value?.style, description?.value?.style]).toEqual([
      ErrorSheetTitleStyle,
      ErrorSheetDescriptionStyle,
    ]);
    expect(title?.value?.text).toBe(before[type].title?.value?.text);
    expect(ClientErrorScreenPageBuilder(type)).toEqual(before[type]);
  }
});

// `constructor` is a name that every plain object inherits, so a simple index lookup would find
// something that isn't a card.
test.each(['NEW_TYPE', 'constructor'])('the unknown error "%s" has a button to go back', (type) => {
  const { buttons } = ClientErrorScreenPageBuilder(type);
  expect(buttons?.[0]?.action?.type).toBe('CLIENT_CLOSE_PAGE');
});
