import { ownEntry } from '@/platform/json';
import { sameText } from '@/platform/text/sameText';
import { lazyView } from '@/platform/ui/lazyView';
import { BaseCustomFieldsFactory, type CustomFieldView } from '../FieldMapper';

/** The types of custom fields. Types without a view below are known, but not drawn. */
export const CustomFormFieldType = sameText(
  'BANK_OFFER_FIELD',
  'BANK_OFFER_FIELD_V2',
  'OTP_FIELD',
  'BANK_DETAILS',
  'PINCODE',
  'PINCODE_V0',
  'UPI_AUTOLOAD_EDIT_AMOUNT',
  'SEARCH_BOX',
  'UPI_AUTOLOAD_EDIT_AMOUNT_V2',
);
export type CustomFormFieldType = keyof typeof CustomFormFieldType;

const views: Readonly<Partial<Record<CustomFormFieldType, CustomFieldView>>> = {
  OTP_FIELD: lazyView(async () => (await import('./OtpField')).OtpField),
  PINCODE: lazyView(async () => (await import('./PincodeField')).PincodeField),
  SEARCH_BOX: lazyView(async () => (await import('./SearchBoxField')).SearchBoxField),
  UPI_AUTOLOAD_EDIT_AMOUNT: lazyView(
    async () => (await import('./UPIAutoLoadEditAmount')).UPIAutoLoadEditAmount,
  ),
  UPI_AUTOLOAD_EDIT_AMOUNT_V2: lazyView(
    async () => (await import('./UPIAutoLoadEditAmountV2')).UPIAutoLoadEditAmountV2,
  ),
};

export class CustomFieldsFactory extends BaseCustomFieldsFactory {
  mapper(customFieldType?: string): CustomFieldView | undefined {
    return ownEntry(views, customFieldType ?? '');
  }
}
