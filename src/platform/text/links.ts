import { REFERRAL_LINK_HOSTS, WEB_DOMAIN } from '@/platform/settings/buildSettings';

/** An address that contains this domain is a link into the app itself. */
export const KV_DEEPLINK_PATTERN = WEB_DOMAIN;

export const WEB_URL_PATTERN = /^(https?:\/\/|www\.)/;

/** Whether the text is an absolute address and not just a path. */
export function checkIfStringIsUrl(text: string): boolean {
  try {
    return Boolean(new URL(text));
  } catch {
    return false;
  }
}

/**
 * The scheme, host and port of an address. Compare these to know where an address leads, and not
 * its text, which can be made to look like another address.
 */
export function originOf(address: string): string | undefined {
  try {
    const { protocol, host } = new URL(address);
    return host ? `${protocol}//${host}` : undefined;
  } catch {
    return undefined;
  }
}

function linkOn(host: string, separator: '' | '/?'): RegExp {
  return new RegExp(`^https://${host.replaceAll('.', '\\.')}${separator}(.*)$`);
}

export const BRANCH_SDK_REFERRAL_DOMAIN_REGEX: readonly RegExp[] = [
  linkOn(REFERRAL_LINK_HOSTS.primary, '/?'),
  linkOn(REFERRAL_LINK_HOSTS.alternate, ''),
  linkOn(REFERRAL_LINK_HOSTS.short, ''),
  linkOn(REFERRAL_LINK_HOSTS.primaryTest, '/?'),
  linkOn(REFERRAL_LINK_HOSTS.alternateTest, '/?'),
];

/** Whether an address is a referral link, which the link service resolves. */
export function isBranchDeeplink(address: string): boolean {
  return BRANCH_SDK_REFERRAL_DOMAIN_REGEX.some((pattern) => pattern.test(address));
}
