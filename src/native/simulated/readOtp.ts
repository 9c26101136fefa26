import type { ReceivedOtp, SmsPatterns } from '../contracts/DeviceModule';

export interface Sms {
  senderId: string;
  text: string;
}

/** The code in a message that all patterns match; an empty pattern would let in anybody's. */
export function readOtp(sms: Sms, patterns: SmsPatterns): ReceivedOtp | undefined {
  const { otpRegex, senderIdRegex, smsRegex } = patterns;
  const find = (pattern: string, text: string) => (pattern ? new RegExp(pattern).exec(text) : null);
  const otp = find(otpRegex, sms.text);
  return otp && find(senderIdRegex, sms.senderId) && find(smsRegex, sms.text)
    ? { otp: otp[1] ?? otp[0], senderId: sms.senderId, senderIdRegex, smsRegex }
    : undefined;
}
