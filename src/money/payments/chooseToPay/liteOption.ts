/*
 * Builds the wallet's row for the list of accounts from the wallet's state and the remote
 * configuration. Whether the row is disabled comes from isUPILiteAsPreSelectedItem, while its tag
 * is worked out here from the limit and the balance, so a change to one rule has to be matched in
 * the other.
 */
import type { DropdownOption } from '@/network/wire/form';
import type { ContainerImageValue, TagValue } from '@/network/wire/value';
import { getUPILiteAccountId, isUPILiteAsPreSelectedItem } from '@/npci/upiLite';
import type { UPILiteState } from '@/npci/UPILiteSlice';
import { fetchUPILiteConfig } from '@/platform/remoteConfig/fetchUPILiteConfig';
import { CURRENCY } from '@/platform/text/amounts';
import { TAG_ERROR_CODE } from '../accounts/ranking';
import { getFormattedTagValue, image, optionDescription } from './accountOptionParts';

/** The option for the UPI Lite wallet in the list of accounts. */
export function getUPILiteCard(amount: number, wallet: UPILiteState): DropdownOption {
  const { displayLabel, logoUrl } = fetchUPILiteConfig().uiDetails;
  const balance = wallet.upiLiteCLState.header?.upiLiteBalance ?? '';
  const disabled = !isUPILiteAsPreSelectedItem(wallet, amount);
  return {
    id: getUPILiteAccountId(wallet.upiLiteAccountDetail),
    type: 'IMAGE',
    title: displayLabel,
    subtitle: optionDescription(`Balance: ${CURRENCY}${balance}`),
    image: logo(logoUrl),
    disabled,
    fullWidthPress: true,
    tagValue: getUPILiteTagValue(amount, balance),
  };
}

function getUPILiteTagValue(amount: number, balance: string | number): TagValue | undefined {
  const { perTransactionLimit, uiDetails } = fetchUPILiteConfig();
  const { chooseToPayAboveLimit, chooseToPayLowBalance } = uiDetails.tooltipTexts;
  // Checked first, so an amount above the limit is explained by the limit even if the balance is
  // too low as well.
  if (amount > perTransactionLimit) {
    const reason = `${chooseToPayAboveLimit} ${CURRENCY}${perTransactionLimit}`;
    return getFormattedTagValue(TAG_ERROR_CODE.NOT_ELIGIBLE_CC, 'Not Eligible', reason);
  }
  // At least 1 is required, even for an amount of 0. A missing balance counts as 0 and gets the
  // tag.
  return Number(balance) >= Math.max(amount, 1)
    ? undefined
    : getFormattedTagValue(TAG_ERROR_CODE.LOW_BALANCE, 'Low Balance', chooseToPayLowBalance);
}

function logo(source: string): ContainerImageValue {
  return {
    type: 'ContainerImageValue',
    containerViewType: 'SQUARE',
    baseImage: { ...image('UPI Lite Base Image', 35, source), resizeMode: 'contain' },
    showChildImage: false,
  };
}
