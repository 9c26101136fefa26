import { createRegistry } from '@/platform/createRegistry';
import { sameText } from '@/platform/text/sameText';
import type { CustomFieldView } from '../FieldMapper';

/** The types of custom fields. Types without a registered view are known, but not drawn. */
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

const views = createRegistry<Record<CustomFormFieldType, CustomFieldView>>();

export const registerCustomFieldView = views.register;
export const findCustomFieldView = (type?: string) => views.find(type as CustomFormFieldType);
