/** A PIN that the user has typed in full. */
export interface PinTry {
  isRight: boolean;
  /** This one included. */
  attemptsLeft: number;
}

/** Where the app asks for its PIN: too many wrong ones lock it for a day, to the right one too. */
export function judgeEntry(
  { isRight, attemptsLeft }: PinTry,
  { isLocked, isOnline }: { isLocked: boolean; isOnline: boolean },
): 'LOCKED' | 'UNLOCK' | 'OFFLINE' | 'LOCK' | 'WRONG' {
  if (isLocked) {
    return 'LOCKED';
  }
  if (isRight) {
    return isOnline ? 'UNLOCK' : 'OFFLINE';
  }
  return attemptsLeft <= 1 ? 'LOCK' : 'WRONG';
}

/** Where a PIN is repeated or changed. */
export function judgeRepeat({ isRight, attemptsLeft }: PinTry): 'RIGHT' | 'WRONG' | 'EXHAUSTED' {
  if (isRight) {
    return 'RIGHT';
  }
  return attemptsLeft <= 1 ? 'EXHAUSTED' : 'WRONG';
}
