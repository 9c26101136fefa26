/** The four cuts of the app's typeface, by the family name that text styles carry. */
export const FONT_ASSETS = {
  'AnekLatin-Regular': require('@/assets/fonts/AnekLatin-Regular.ttf'),
  'AnekLatin-Medium': require('@/assets/fonts/AnekLatin-Medium.ttf'),
  'AnekLatin-SemiBold': require('@/assets/fonts/AnekLatin-SemiBold.ttf'),
  'AnekLatin-Bold': require('@/assets/fonts/AnekLatin-Bold.ttf'),
};
