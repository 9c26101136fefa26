import { useContext } from 'react';
import { useStyles } from '@/designsystem/styles/useStyles';
import type { TextBoxFieldValue } from '@/network/wire/form';
import { textErrors } from '../fieldErrors';
import type { FieldViewProps } from '../FieldMapper';
import { FormsContext } from '../FormsContext';
import { getCommonProps } from './commonProps';
import { InputTextField } from './InputTextField';

interface BoxProps extends Pick<
  FieldViewProps<TextBoxFieldValue>,
  'field' | 'isErrored' | 'onClick'
> {
  onChange: (text: string) => void;
}

/** Any field that is typed. */
export function TextBoxField(props: FieldViewProps<TextBoxFieldValue>) {
  const { field, onChange, onError } = props;
  const { store } = useContext(FormsContext);

  function change(text: string) {
    const errors = textErrors(field, text, store.getState());
    onError(errors.length ? errors : undefined);
    onChange(text);
  }

  return <DefaultField {...props} onChange={change} />;
}

function DefaultField({ field, isErrored, onChange }: BoxProps) {
  const { formatTextStylesForUI, formatViewStylesForUI } = useStyles();
  return (
    <InputTextField
      commonProps={getCommonProps(field)}
      fieldName={field.name}
      isErrored={isErrored}
      viewType={field.viewType ?? 'OUTLINE'}
      componentStyles={{
        inputStyle: formatTextStylesForUI(field.title?.style),
        containerStyle: formatViewStylesForUI(field.containerStyle),
        outerContainerStyle: formatViewStylesForUI(field.outerContainerStyle),
      }}
      onChange={onChange}
    />
  );
}
