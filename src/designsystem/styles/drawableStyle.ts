import type { ViewStyle } from 'react-native';
import { flex, lowerCaseText, number, numberOrShare, opacity } from './styleReaders';

const words =
  /Color$|^(align|justify|flexDirection$|flexWrap$|position$|display$|overflow$|borderStyle$|backface|text|fontStyle$)/;

/**
 * A style that the toolkit can draw. Converted styles pass as they are; some records come with the
 * server's own style, whose sizes stay unscaled and whose texts are read.
 */
export function drawableStyle(style: object | null | undefined): ViewStyle {
  const result: Record<string, unknown> = {};
  for (const [key, given] of Object.entries(style ?? {})) {
    const value = typeof given === 'string' ? readText(key, given) : given;
    if (value == null || Number.isNaN(value)) {
      continue;
    }
    if (key === 'padding') {
      // Else paddings that a view starts with would win over it.
      result.paddingHorizontal = value;
      result.paddingVertical = value;
    } else {
      result[key] = key === 'flex' ? flex(value) : value;
    }
  }
  return result;
}

function readText(key: string, text: string): unknown {
  if (words.test(key)) {
    return lowerCaseText(text);
  }
  if (key === 'opacity') {
    return opacity(text);
  }
  return key === 'borderWidth' ? number(text) : numberOrShare(text);
}
