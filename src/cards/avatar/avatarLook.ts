import { avatarStyles } from '@/designsystem/avatar/avatarStyles';
import { avatarTextStyles } from '@/designsystem/avatar/avatarTextStyles';
import { ownEntry } from '@/platform/json/ownEntry';

/** The box of an avatar or icon. Records may leave out its shape and size, or name unknown ones. */
export function avatarBox(shape?: string | null, size?: string | null) {
  const boxes = ownEntry(avatarStyles, shape ?? '') ?? avatarStyles.CIRCLE;
  return ownEntry(boxes, size ?? '') ?? boxes.MEDIUM;
}

export function avatarLetter(size?: string | null) {
  return ownEntry(avatarTextStyles, size ?? '') ?? avatarTextStyles.MEDIUM;
}
