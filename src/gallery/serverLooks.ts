/**
 * What some entries of "Server styles" come out as in a window of 360 by 780. Both the tests in the
 * browser and those in the native renderer hold the entries against it.
 */
export const serverLooks: Readonly<Record<string, Readonly<Record<string, string | number>>>> = {
  'Text, semibold': {
    fontFamily: 'AnekLatin-SemiBold',
    fontWeight: '600',
    fontSize: 16,
    lineHeight: 24,
  },
  'Text, underlined and spaced': {
    fontFamily: 'AnekLatin-Regular',
    textDecorationLine: 'underline',
    letterSpacing: 1,
  },
  'A dashed border around half opaque boxes': {
    flexDirection: 'row',
    gap: 8,
    paddingHorizontal: 12,
    paddingVertical: 12,
    borderWidth: 2,
    borderStyle: 'dashed',
  },
};
