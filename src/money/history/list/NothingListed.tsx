import { ActivityIndicator } from 'react-native';
import { OrientationType } from '@/network/wire/card';
import { useTxnLedgerRemoteConfig } from '@/platform/remoteConfig/FirebaseRemoteConfigProvider';
import { PrimitiveCardView } from '@/serverPages/cards/PrimitiveCardView';
import { getFailCardData } from '../transactionList';
import type { HistoryContent } from './historyContent';

interface Props {
  why: HistoryContent['instead'];
  /** Recharges alone with "BILLS". */
  source?: string;
}

/** Stands where the history has no rows to show. */
export function NothingListed({ why, source }: Props) {
  const { noResultIcon } = useTxnLedgerRemoteConfig();
  switch (why) {
    case 'SPINNER':
      return <ActivityIndicator />;
    case 'NO_PAYMENTS':
      return <RenderFailCard source={source} />;
    case 'NO_RESULT':
      return (
        <RenderFailCard
          titleText="No result to show"
          descriptionText=""
          imageUrl={noResultIcon}
          source={source}
        />
      );
    default:
      return null;
  }
}

interface FailCardProps {
  /** The texts of the empty history, unless given. */
  titleText?: string;
  descriptionText?: string;
  imageUrl?: string;
  source?: string;
}

function RenderFailCard({ titleText, descriptionText, imageUrl, source }: FailCardProps) {
  const { icon, title, subtitle, style } = getFailCardData(source);
  const picture = imageUrl ? { ...icon, source: imageUrl, width: 131, height: 150 } : icon;
  return (
    <PrimitiveCardView
      orientation={OrientationType.PORTRAIT}
      // Screen readers tell the title.
      icon={{ ...picture, alternateText: '' }}
      title={{ value: { ...title, text: titleText ?? title.text } }}
      description={{ value: { ...subtitle, text: descriptionText ?? subtitle.text } }}
      style={style}
    />
  );
}
