import { View } from 'react-native';
import type { IconName, LocalIconName } from '@/assets/icons/iconNames';
import { Icon } from '@/designsystem/icons/Icon';
import type { TagValue } from '@/network/wire/TagValue';
import { ownEntry } from '@/platform/json/ownEntry';
import type { BottomTabItem } from '@/platform/remoteConfig/defaults/BottomTabConfig';
import { TagView } from '@/widgets/header/TagView';

export const ICON_SIZE = 24;

/** The drawings that a tab may have, by the key in its configuration. */
const icons: Readonly<Record<string, IconName | LocalIconName>> = {
  LogoMark: 'LogoMark',
  BottomCard: 'BottomCard',
  BankNote: 'BankNote',
  Deposit: 'Deposit',
  DepositNew: 'DepositNew',
  Gift: 'Gift',
  History: 'History',
  Invest: 'Invest',
};

export const newTagValue: TagValue = {
  type: 'TagValue',
  text: '',
  style: {
    backgroundColor: '#FFF1FC',
    padding: 2,
    marginTop: 0,
    position: 'absolute',
    top: -10,
    left: 10,
    borderRadius: 2,
  },
  richText: {
    type: 'RichTextValue',
    showClipboard: false,
    text: 'New',
    style: { color: '#FF34FF', fontSize: 12, fontWeight: 'semibold', lineHeight: 14 },
  },
};

/** Draws the icon of a tab in the colour that the bar gives it. */
export const tabIcon =
  ({ icon, showNewTag }: BottomTabItem) =>
  ({ color }: { color: string }) => {
    const name = ownEntry(icons, icon);
    return (
      <View>
        {name && <Icon name={name} width={ICON_SIZE} height={ICON_SIZE} fill={color} />}
        {showNewTag && <TagView {...newTagValue} />}
      </View>
    );
  };
