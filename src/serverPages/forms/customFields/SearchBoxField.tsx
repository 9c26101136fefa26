import { useEffect, useEffectEvent } from 'react';
import { Keyboard, Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { useStyles } from '@/designsystem/styles/useStyles';
import { TesselRichTextView } from '@/designsystem/text/RichTextView';
import { tesselPalette } from '@/designsystem/tokens/colors';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import { FontWeight, TypographyVariant } from '@/designsystem/tokens/typography';
import type { SearchBoxSuggestion } from '@/network/wire/answer';
import { SearchOptionViewType, type SearchBoxFieldData } from '@/network/wire/form';
import { WithErrorText } from '../ErrorText';
import type { CustomFieldProps } from '../FieldMapper';
import { useRecordState } from '../useRecordState';
import { ControlledInput } from './ControlledInput';
import {
  choiceIn,
  initialSearchState,
  withAnswer,
  withErrors,
  withPick,
  withRecord,
  withText,
} from './SearchBoxState';
import { useLookup } from './useLookup';

/** How long the user has to pause while typing before the search starts, in milliseconds. */
const PAUSE = 300;

/** A text box with suggestions from the server. The user picks one or keeps the typed text. */
export function SearchBoxField({ data, onChange, errors }: CustomFieldProps<SearchBoxFieldData>) {
  const [state, setState] = useRecordState(data, initialSearchState, withRecord);
  const { text, id, suggestions, errors: found } = state;
  const dropSearch = useLookup(
    data.searchBoxAction,
    state.question,
    (_, answer) => setState((current) => withAnswer(current, answer)),
    PAUSE,
  );

  const report = useEffectEvent(() => onChange(choiceIn(state), state.isTouched));
  useEffect(() => report(), [text, id, found]);

  return (
    <View>
      <WithErrorText text={errors?.[0]}>
        <ControlledInput
          field={data.searchBox}
          text={text}
          errorText={found?.[0]}
          isErrored={found !== undefined || errors !== undefined}
          onError={(messages) => setState((current) => withErrors(current, messages))}
          onText={(typed, interacted) =>
            setState((current) => withText(current, typed, data, interacted))
          }
        />
      </WithErrorText>
      {text !== '' && suggestions.length > 0 ? (
        <Suggestions
          data={data}
          suggestions={suggestions}
          onPick={(suggestion) => {
            Keyboard.dismiss();
            dropSearch();
            setState((current) => withPick(current, suggestion));
          }}
        />
      ) : null}
    </View>
  );
}

interface SuggestionsProps {
  data: SearchBoxFieldData;
  suggestions: readonly SearchBoxSuggestion[];
  onPick: (suggestion: SearchBoxSuggestion) => void;
}

function Suggestions({ data, suggestions, onPick }: SuggestionsProps) {
  const { formatTextStylesForUI } = useStyles();
  const { searchOptionViewType, searchOptionTextStyle } = data;
  const isFlat = searchOptionViewType === SearchOptionViewType.FLAT;
  return (
    <ScrollView
      nestedScrollEnabled
      keyboardShouldPersistTaps="always"
      style={[styles.list, searchOptionViewType === SearchOptionViewType.RICH && styles.card]}
      contentContainerStyle={isFlat && styles.flat}
    >
      {suggestions.map((suggestion) => (
        <Pressable
          key={suggestion.id}
          role="button"
          style={({ pressed }) => [isFlat ? styles.flatRow : styles.row, pressed && styles.pressed]}
          onPress={() => onPick(suggestion)}
        >
          <TesselRichTextView
            richTextValue={{ text: suggestion.title }}
            variant={TypographyVariant.Body1}
            weight={FontWeight.Medium}
            style={formatTextStylesForUI(searchOptionTextStyle)}
          />
        </Pressable>
      ))}
    </ScrollView>
  );
}

const { normalizeHorizontal, normalizeVertical } = tesselDimension;

const styles = StyleSheet.create({
  list: { maxHeight: 400, borderRadius: normalizeHorizontal(10) },
  card: {
    marginTop: normalizeVertical(10),
    paddingBottom: normalizeVertical(10),
    backgroundColor: tesselPalette.white,
  },
  row: { paddingVertical: 10, paddingHorizontal: 14 },
  flat: { paddingTop: 20 },
  flatRow: { marginBottom: 20 },
  pressed: { opacity: 0.5 },
});
