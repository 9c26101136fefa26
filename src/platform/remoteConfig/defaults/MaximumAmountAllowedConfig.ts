import { deepFreeze } from './deepFreeze';

/** Caps in rupees by merchant category; categories are four-digit texts. */
export interface MaximumAmountAllowedConfig {
  readonly allowedHospitalAmount: number;
  readonly allowedSpecialAmount: number;
  readonly allowedBasicAmount: number;
  /** For a QR code read from the gallery. */
  readonly allowedGalleryScanAmount: number;
  readonly hospitalMccList: readonly string[];
  readonly specialMccList: readonly string[];
  /** Categories in which a credit card may not pay, each mapped to itself. */
  readonly mccNotAcceptingCC: Readonly<Record<string, string>>;
}

/** "0000" stands for a payment to a person. */
const categoriesWithoutCreditCard = [
  ['4829', '5413', '6010', '6011', '6012', '6013', '6051', '6211', '7322'],
  ['7407', '7408', '7409', '7800', '7801', '7802', '7995', '9406', '0000'],
].flat();

export const MAXIMUM_ALLOWED_AMOUNT_DEFAULT_CONFIG: MaximumAmountAllowedConfig = deepFreeze({
  allowedHospitalAmount: 500_000,
  allowedSpecialAmount: 200_000,
  allowedBasicAmount: 100_000,
  allowedGalleryScanAmount: 2000,
  hospitalMccList: [
    ['8011', '8021', '8031', '8041', '8042', '8049', '8050', '8062', '8071'],
    ['8099', '0742', '8211', '8220', '8241', '8244', '8249', '8299', '9311'],
  ].flat(),
  specialMccList: ['5960', '6300', '6529', '7322', '6211'],
  mccNotAcceptingCC: Object.fromEntries(categoriesWithoutCreditCard.map((mcc) => [mcc, mcc])),
});
