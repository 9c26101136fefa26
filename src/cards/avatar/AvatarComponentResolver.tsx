import { TypographyVariant } from '@/designsystem/tokens/TypographyVariant';
import type { AvatarValue } from '@/network/wire/AvatarValue';
import { avatarBox, avatarLetter } from './avatarLook';
import { AvatarView } from './AvatarView';
import { ContainerAvatarComponent } from './ContainerAvatarComponent';

export interface AvatarProps {
  value?: AvatarValue;
  iconSize?: string;
}

/** Draws the letter avatar of a record, with or without a badge. */
export function AvatarComponentResolver({ value, iconSize }: AvatarProps) {
  if (!value?.charToShow) {
    return null;
  }
  return value.type === 'ContainerAvatarValue' ? (
    <ContainerAvatarComponent value={value} iconSize={iconSize} />
  ) : (
    <AvatarView
      name={value.charToShow}
      typographyVariant={TypographyVariant.Body1}
      avatarTextStyle={avatarLetter(iconSize)}
      containerStyle={iconSize ? avatarBox('SQUARE', iconSize) : undefined}
    />
  );
}
