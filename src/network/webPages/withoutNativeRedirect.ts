import { paramEnums } from '@/navigation/paramEnums';

/** The address with the mark that keeps a page of the app's own website in the web view. */
export function withoutNativeRedirect(url: string): string {
  const [address = '', ...fragment] = url.split('#');
  const separator = address.includes('?') ? '&' : '?';
  const marked = `${address}${separator}${paramEnums.SKIP_NATIVE_REDIRECT}=true`;
  return [marked, ...fragment].join('#');
}
