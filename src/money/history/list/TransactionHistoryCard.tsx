import { createContext, memo, use, type PropsWithChildren } from 'react';
import { Pressable, StyleSheet, Text, View, type TextStyle } from 'react-native';
import { shallowEqual, useSelector } from 'react-redux';
import { avatarStyles } from '@/designsystem/avatar/avatar';
import { TesselImageComponent } from '@/designsystem/image/ImageComponent';
import { tesselPalette } from '@/designsystem/tokens/colors';
import { tesselTypoGraphy, type FontWeight } from '@/designsystem/tokens/typography';
import type { ImageValue } from '@/network/wire/value';
import { staticImage } from '@/platform/assets/staticImage';
import { fetchUPILiteConfig } from '@/platform/remoteConfig/fetchUPILiteConfig';
import { fetchTxnLedgerUpdateConfig } from '@/platform/remoteConfig/getters';
import { useTapAction } from '@/serverPages/actions/useTapAction';
import { AvatarView } from '@/serverPages/cards/AvatarView';
import { historyCardAction } from '../receiptActions';
import {
  historyCardContent,
  type CardNote,
  type CardPicture,
  type HistoryCardContent,
} from './historyCardContent';
import type { HistoryRow } from './HistoryRow';
import type { MonthHeader } from './monthHeadings';
import { isOpen, OpenPaymentWatcher } from './openPayments';

/**
 * The values that all cards of a list share. The list provides them once, because cards appear and
 * disappear many times per second while it scrolls.
 */
interface HistoryCardContextValue {
  openReceipt: (row: HistoryRow) => void;
  onChange: (row: HistoryRow) => void;
  pictures: ReturnType<typeof readPictures>;
}

const HistoryCardContext = createContext<HistoryCardContextValue | undefined>(undefined);

interface ProviderProps extends PropsWithChildren {
  /** Receives the new record of an open payment that has changed. */
  onChange: (row: HistoryRow) => void;
}

/** Every list of cards has to be inside this provider. */
export function HistoryCardProvider({ onChange, children }: ProviderProps) {
  const tap = useTapAction();
  const pictures = useSelector(readPictures, shallowEqual);
  const value = {
    pictures,
    onChange,
    openReceipt: (row: HistoryRow) => tap(row.id ? historyCardAction(row) : undefined),
  };
  return <HistoryCardContext value={value}>{children}</HistoryCardContext>;
}

function useHistoryCardContext(): HistoryCardContextValue {
  const value = use(HistoryCardContext);
  if (!value) {
    throw new Error('A TransactionHistoryCard must be inside a HistoryCardProvider');
  }
  return value;
}

/** Reads the addresses of the small pictures from the remote settings. */
function readPictures() {
  const { cashBackIconURL, selfPayIconURL, autoPayURL } = fetchTxnLedgerUpdateConfig();
  return {
    cashBackIconURL,
    selfPayIconURL,
    autoPayURL,
    liteLogo: fetchUPILiteConfig().uiDetails.logoUrl,
  };
}

/** An item of the history: a payment, or the heading above the payments of a month. */
export const RenderTransactionCard = memo(function RenderTransactionCard({
  item,
}: {
  item: HistoryRow | MonthHeader;
}) {
  return 'title' in item ? (
    <Text role="heading" allowFontScaling={false} style={styles.month}>
      {item.title}
    </Text>
  ) : (
    <TransactionHistoryCard row={item} />
  );
});

/**
 * The card of one payment in a list. It has no state of its own, because lists reuse their cards
 * for other payments.
 */
export const TransactionHistoryCard = memo(function TransactionHistoryCard({
  row,
}: {
  row: HistoryRow;
}) {
  const { openReceipt, onChange } = useHistoryCardContext();
  const { picture, title, date, amount, amountTone, note, label } = historyCardContent(row);
  return (
    <Pressable
      role="button"
      aria-label={label}
      onPress={() => openReceipt(row)}
      style={styles.card}
    >
      <RenderLeftContent picture={picture} title={title} />
      <View style={styles.texts}>
        <Text allowFontScaling={false} style={styles.title}>
          {title}
        </Text>
        <Text allowFontScaling={false} style={styles.date}>
          {date}
        </Text>
      </View>
      <View style={styles.amounts}>
        <Text allowFontScaling={false} style={amountStyles[amountTone]}>
          {amount}
        </Text>
        {note && <Note note={note} />}
      </View>
      {isOpen(row) && row.id ? (
        <OpenPaymentWatcher id={row.id} status={row.status} onChange={onChange} />
      ) : null}
    </Pressable>
  );
});

interface LeftContentProps {
  picture: CardPicture;
  title: string;
}

/** The picture of the other party, or the logo in its place. */
export const RenderLeftContent = memo(function RenderLeftContent({
  picture,
  title,
}: LeftContentProps) {
  const { pictures } = useHistoryCardContext();
  switch (picture) {
    case 'UPI_LITE':
      return (
        <View style={styles.liteBox}>
          <SmallPicture address={pictures.liteLogo} {...sizes.liteLogo} />
        </View>
      );
    case 'SELF_PAY':
      return (
        <View style={styles.selfPayBox}>
          <SmallPicture address={pictures.selfPayIconURL} {...sizes.selfPay} />
        </View>
      );
    default:
      return (
        <AvatarView
          name={title}
          containerStyle={avatarStyles.SQUARE.MEDIUM}
          image={picture === 'LETTER_WITH_BADGE' ? upiLiteSendMoneyImageValue : undefined}
        />
      );
  }
});

/** The badge for money that was sent from the UPI Lite wallet. */
const upiLiteSendMoneyImageValue: ImageValue = {
  type: 'ImageValue',
  source: staticImage('upi_lite/upi_lite_logo.png'),
  alternateText: 'Upi Lite',
  containerViewType: 'SQUARE',
  height: 11,
  width: 30,
  resizeMode: 'contain',
  style: {},
};

function Note({ note: { text, tone, hasCashbackIcon, hasAutopayBadge } }: { note: CardNote }) {
  const { pictures } = useHistoryCardContext();
  const noteText = text ? (
    <Text allowFontScaling={false} style={noteStyles[tone]}>
      {text}
    </Text>
  ) : null;
  if (!hasCashbackIcon && !hasAutopayBadge) {
    return noteText;
  }
  return (
    <View style={styles.note}>
      {hasCashbackIcon && <SmallPicture address={pictures.cashBackIconURL} {...sizes.cashback} />}
      {hasAutopayBadge && <SmallPicture address={pictures.autoPayURL} {...sizes.autopay} />}
      {noteText}
    </View>
  );
}

const sizes = {
  liteLogo: { width: 38, height: 38 },
  selfPay: { width: 20, height: 20 },
  cashback: { width: 16, height: 16 },
  autopay: { width: 78, height: 19 },
};

function SmallPicture({ address, ...size }: { address: string; width: number; height: number }) {
  return <TesselImageComponent value={{ source: address, ...size }} resizeMode="contain" />;
}

const face = (weight: FontWeight, fontSize: number, lineHeight: number, color: string) => ({
  ...tesselTypoGraphy.body1[weight],
  fontSize,
  lineHeight,
  color,
});

const {
  color_gray_50,
  color_gray_200,
  color_gray_400,
  color_gray_600,
  color_gray_800,
  color_success_600,
  color_primary_700,
  color_red_600,
  color_yellow_600,
  color_blue_600,
} = tesselPalette;

const box = {
  ...avatarStyles.SQUARE.MEDIUM,
  padding: 0,
  borderColor: color_gray_200,
  alignItems: 'center',
  justifyContent: 'center',
} as const;

const styles = StyleSheet.create({
  month: { ...face('semibold', 20, 24, color_gray_800), marginVertical: 4 },
  card: { flexDirection: 'row', paddingVertical: 16 },
  liteBox: { ...box, backgroundColor: color_gray_50 },
  selfPayBox: { ...box, backgroundColor: '#000000' },
  texts: { flex: 1, gap: 4, marginHorizontal: 12 },
  title: face('medium', 18, 22, color_gray_800),
  date: face('regular', 14, 18, color_gray_600),
  // The server's text about a cashback may be long.
  amounts: { maxWidth: '45%', gap: 4 },
  note: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'flex-end',
    gap: 4,
    minWidth: 60,
  },
});

const amountFace = (color: string) =>
  ({ ...face('semibold', 18, 22, color), textAlign: 'right' }) as const;

const amountStyles = StyleSheet.create({
  FADED: amountFace(color_gray_400),
  RECEIVED: amountFace(color_success_600),
  PLAIN: amountFace(color_gray_800),
} satisfies Record<HistoryCardContent['amountTone'], TextStyle>);

const noteFace = (color: string) =>
  ({ ...face('medium', 14, 18, color), flexShrink: 1, minWidth: 0, textAlign: 'right' }) as const;

const noteStyles = StyleSheet.create({
  CASHBACK: noteFace(color_primary_700),
  FAILED: noteFace(color_red_600),
  PENDING: noteFace(color_yellow_600),
  REQUESTED: noteFace(color_blue_600),
  PLAIN: noteFace(color_gray_800),
} satisfies Record<CardNote['tone'], TextStyle>);
