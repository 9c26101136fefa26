/** How a request ends that is not even sent, because the device is offline. */
export const NO_INTERNET = 'NO_INTERNET';
