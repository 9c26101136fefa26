/** What stands at the foot of the screen leaves this much room for the strip while offline. */
export const offlineStripHeight = 26;
