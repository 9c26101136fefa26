import type { CredDetails } from './CredDetails';

/** The server's instruction to run the NPCI Common Library. */
export interface ClLibraryAction {
  /** The library's step, where UPI Lite asks for one by name. */
  type?: string;
  params?: {
    credDetails?: CredDetails;
    /** One for each account that the user may choose, by the account's id. */
    credDetailsHashMap?: Record<string, CredDetails>;
    purposeCode?: string;
    /** Cryptogram that brings the UPI Lite wallet up to date. */
    arpc?: string;
    /** Registers the UPI Lite wallet. */
    xmlPayload?: string;
    riskParams?: string;
    mobileNumber?: string;
    accountRef?: string;
    [field: string]: unknown;
  };
}
