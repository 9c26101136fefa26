/*
 * Provides sample records for the add-money form and for the auto-load card, each with a function
 * that draws it. Small builders create the records, so an entry only states what differs from the
 * usual case. The buttons carry a disabled action, and the entries cover an empty amount, an
 * amount over the limit, and a card that is off, on, active or without content.
 */
import { ContentComponent, ContentComponentProvider } from '@/designsystem/layout/contentSlot';
import type { GalleryEntry } from '@/gallery/GalleryEntry';
import type { AutoLoadSummaryData, UPILiteAddMoneyWidgetData } from '@/network/wire/upiLite';
import type { ButtonValue, RenderableComponent } from '@/network/wire/value';
import { requireAsset } from '@/platform/assets/requireAsset';
import { AutoLoadSummaryWidget } from './AutoLoadSummary';
import { UPILiteAddMoneyWidget } from './UPILiteAddMoneyWidget';

/**
 * The options come last and can therefore replace the title or the solid look.
 */
const button = (title: string, options?: ButtonValue): RenderableComponent<ButtonValue> => ({
  value: { title, buttonViewType: 'SOLID', ...options },
  action: { type: 'DISABLED' },
});
const small: ButtonValue = { buttonViewType: 'OUTLINE', buttonSize: 'SMALL' };

/**
 * Builds a card whose auto-load isn't active yet, so it has a switch. Both switch positions use
 * the same content, which leaves the switch and whatever depends on it as the difference between
 * on and off.
 */
function card(isOn: boolean, trigger = 'When below', load = 'Load'): AutoLoadSummaryData {
  const content = { value: { title: { text: 'Auto-load' }, subtitle: { text: 'Never run out' } } };
  const image = { requireSource: requireAsset('EDIT_BUTTON'), width: 20, height: 20 };
  return {
    infoSection: {
      notActivated: {
        selected: { fallbackValue: isOn },
        selectedContentValue: content,
        unSelectedContentValue: content,
      },
    },
    modifySection: {
      triggerTitle: { text: trigger },
      triggerSubtitle: { text: '₹200' },
      autoLoadTitle: { text: load },
      autoLoadSubtitle: { text: '₹500' },
      button: { value: { image }, action: { type: 'DISABLED' } },
    },
    submitButton: { button: button('Turn on') },
  };
}

/**
 * Only activated is set in infoSection, so there is no switch. The amounts are taken from card,
 * but the edit button is removed.
 */
const active: AutoLoadSummaryData = {
  infoSection: {
    activated: {
      title: { text: 'Auto-load' },
      subtitle: { text: 'Money comes by itself' },
      tagValue: { richText: { text: 'Active', textColor: '#027A48' } },
      button: button('Help', { buttonViewType: 'LINK' }),
    },
  },
  modifySection: { ...card(true).modifySection, button: undefined },
  detailSection: {
    dateSection: {
      startDateTitle: { text: 'Since' },
      startDateValue: { text: '24 Dec 2026' },
      endDateTitle: { text: 'Until' },
      endDateValue: { text: '24 Dec 2050' },
    },
    actions: [button('Pause', small), button('Turn off', small)],
  },
};

/**
 * Draws the card by itself, without the form around it.
 */
const cardOf = (name: string, record: AutoLoadSummaryData): GalleryEntry => ({
  name,
  record,
  draw: () => <AutoLoadSummaryWidget widgetData={record} />,
});

/**
 * The options replace whole top-level parts of the record: passing amountInput, for example, would
 * also drop the validation rule.
 */
const money = (
  name: string,
  amount?: string,
  options?: UPILiteAddMoneyWidgetData,
): GalleryEntry => {
  // The rule accepts up to 2000, so the entry with 2100 shows the error message and the one with
  // 500 doesn't.
  const record: UPILiteAddMoneyWidgetData = {
    amountInput: {
      value: amount,
      subText: 'From your bank account',
      validationRuleList: [
        {
          ruleType: 'FIELD_COMPARE',
          operation: 'LESSER_THAN_OR_EQUAL',
          compareWithValue: 2000,
          errorMessage: 'You can add up to ₹2,000',
        },
      ],
    },
    amountChips: ['200', '500', '1000'].map((actualTitle) =>
      button(`₹${actualTitle}`, { ...small, actualTitle }),
    ),
    amountLimitText: { text: 'UPI Lite holds ₹2,000 at most' },
    submitButton: { button: button('Add money') },
    ...options,
  };
  return {
    name,
    record,
    // The content slot stands below the form inside the same provider, which is also how the tests
    // render it.
    draw: () => (
      <ContentComponentProvider>
        <UPILiteAddMoneyWidget widgetData={record} />
        <ContentComponent />
      </ContentComponentProvider>
    ),
  };
};

/**
 * In the form with auto-load, the card's own submit button is removed because the form already has
 * one. The last entry passes an empty record, in which each section is missing.
 */
export const gallery: GalleryEntry[] = [
  money('Add money without an amount'),
  money('Add too much money', '2100'),
  money('Add money with auto-load', '500', {
    autoLoadSummary: { ...card(true), submitButton: undefined },
  }),
  cardOf('Auto-load that is off', card(false)),
  cardOf('Auto-load that is switched on', card(true)),
  cardOf(
    'Auto-load with long titles',
    card(true, 'When there is less in the wallet than', 'Load this from your bank account'),
  ),
  cardOf('Auto-load that is active', active),
  cardOf('Active auto-load with a submit button', {
    ...active,
    submitButton: { button: button('Save') },
  }),
  cardOf('Auto-load with an empty record', {}),
];
