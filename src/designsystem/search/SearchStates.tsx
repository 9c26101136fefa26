import { StyleSheet, View } from 'react-native';
import { staticImage } from '@/platform/assets/staticImage';
import { TesselImageComponent } from '../image/ImageComponent';
import { TextView } from '../text/TextView';
import { tesselDimension } from '../tokens/sizes';
import { TypographyVariant } from '../tokens/typography';

export const NO_RESULT_FOUND = 'No result found';
export const NO_BANK_FOUND = 'No bank found, Please search again with correct name.';

/** Shown before the user has typed anything. */
export const EmptyComponent = ({ title }: { title: string }) => (
  <SearchState
    picture="transaction/emnpty_txn_history.png"
    width={140}
    text={title}
    variant={TypographyVariant.Body2}
  />
);

export const SearchLoading = () => (
  <SearchState picture="app/search_in_progress.png" text="Searching" />
);

export const NoResult = ({ title }: { title: string }) => (
  <SearchState picture="onboarding/SearchPage/no_bank_found.png" text={title} />
);

interface Props {
  /** The path of a picture on the server. It has to be one that the app contains a copy of. */
  picture: string;
  width?: number;
  text: string;
  variant?: TypographyVariant;
}

/** Shown in place of the results while there are none. */
function SearchState({ picture, width = 130, text, variant }: Props) {
  // Screen readers skip the picture and read the text below.
  const source = { source: staticImage(picture), alternateText: '' };
  return (
    <View style={styles.column}>
      <TesselImageComponent value={{ type: 'ImageValue', ...source, width, height: 156 }} />
      <TextView variant={variant} style={styles.text}>
        {text}
      </TextView>
    </View>
  );
}

const { normalizeVertical } = tesselDimension;

const styles = StyleSheet.create({
  column: { alignItems: 'center', gap: normalizeVertical(24), marginTop: normalizeVertical(36) },
  text: { textAlign: 'center' },
});
