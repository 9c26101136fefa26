import { StyleSheet } from 'react-native';
import { useActionHandler } from '@/actions/useActionHandler';
import { TypographyVariant } from '@/designsystem/tokens/TypographyVariant';
import type { Action } from '@/network/wire/Action';
import type { RenderableComponent } from '@/network/wire/RenderableComponent';
import type { RichTextValue } from '@/network/wire/RichTextValue';
import { TouchableWrapper } from '../TouchableWrapper';
import { useActionLoader } from '../useActionLoader';
import { ActionLoader } from './ActionLoader';
import { CardText } from './CardText';

interface Props {
  description?: RenderableComponent<RichTextValue>;
  dataId?: string;
}

/** The line below a card's title. A loader stands in for it while its action runs. */
export function CardDescription({ description, dataId }: Props) {
  const { value, action } = description ?? {};
  if (!value?.text) {
    return null;
  }
  return action ? (
    <TappableText value={value} action={action} dataId={dataId} />
  ) : (
    <DescriptionText value={value} />
  );
}

function TappableText({
  value,
  action,
  dataId,
}: {
  value: RichTextValue;
  action: Action;
  dataId?: string;
}) {
  const actionHandler = useActionHandler();
  const { isLoading, start } = useActionLoader(action.type, actionHandler, dataId);
  if (isLoading) {
    return <ActionLoader />;
  }
  const press = () => {
    start();
    void actionHandler.handler(action);
  };
  return (
    <TouchableWrapper onPress={press}>
      <DescriptionText value={value} />
    </TouchableWrapper>
  );
}

function DescriptionText({ value }: { value: RichTextValue }) {
  return (
    <CardText
      value={{ ...value, containerStyle: { marginTop: 4, ...value.containerStyle } }}
      variant={TypographyVariant.Body1}
      style={value.noOfLines === 1 && styles.elastic}
      icon={value.icon}
    />
  );
}

const styles = StyleSheet.create({ elastic: { flexGrow: 1, flexShrink: 1 } });
