/**
 * The styles that some entries of "Server styles" must get in a window of 360 by 780. Both the
 * browser tests and the tests in the native renderer check them.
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
