import { ActivityIndicator } from 'react-native';
import { OrientationType } from '@/network/wire/card';
import { useTxnLedgerRemoteConfig } from '@/platform/remoteConfig/FirebaseRemoteConfigProvider';
import { PrimitiveCardView } from '@/serverPages/cards/PrimitiveCardView';
import { getFailCardData } from './emptyHistoryCard';
import type { HistoryContent } from './historyContent';

interface Props {
  kind: HistoryContent['placeholder'];
  /** "BILLS" for the history of recharges. */
  source?: string;
}

/** The view that replaces the rows while the history has none. */
export function HistoryPlaceholder({ kind, source }: Props) {
  const { noResultIcon } = useTxnLedgerRemoteConfig();
  switch (kind) {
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
  /** Without these texts, the card shows those of the empty history. */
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
      // Screen readers read the title, so the picture needs no text.
      icon={{ ...picture, alternateText: '' }}
      title={{ value: { ...title, text: titleText ?? title.text } }}
      description={{ value: { ...subtitle, text: descriptionText ?? subtitle.text } }}
      style={style}
    />
  );
}
