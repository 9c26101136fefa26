/** Start of every BharatQR text: the payload-format element of the EMV form. */
export const BHARAT_QR_PATTERN = '000201';

export const UPI_QR_PATTERN = 'upi://pay';
export const UPI_MANDATE_PATTERN = 'upi://mandate';

/** The brand's own schemes, treated as their UPI twins. */
export const ZENI_QR_PATTERN = 'zeni://pay';
export const ZENI_MANDATE_PATTERN = 'zeni://mandate';

/** Payee title of a merchant's code that carries no name. */
export const DEFAULT_MERCHANT_TITLE = 'Merchant';
