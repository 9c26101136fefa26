import { BRANCH_SDK_REFERRAL_DOMAIN_REGEX } from './linkPatterns';

/** Whether an address is a referral link, which the link service resolves. */
export function isBranchDeeplink(address: string): boolean {
  return BRANCH_SDK_REFERRAL_DOMAIN_REGEX.some((pattern) => pattern.test(address));
}
