import { useState } from 'react';
import { Pressable, View, type LayoutChangeEvent } from 'react-native';
import { TesselImageComponent } from '@/designsystem/image/ImageComponent';
import { useTheme } from '@/designsystem/tokens/theme';
import { CardsViewType, OrientationType, type RichCard } from '@/network/wire/card';
import type { ActionFieldValue } from '@/network/wire/form';
import type { ButtonValue, ImageValue, RenderableComponent } from '@/network/wire/value';
import { ValueType } from '@/serverPages/cards/ValueMapper';
import { useCardMapper } from '../cardFactory';
import type { FieldViewProps } from '../FieldMapper';

type ActionFieldProps = Pick<FieldViewProps<ActionFieldValue>, 'field' | 'onClick'>;

/** A card or a picture that runs an action when tapped. It has no value. */
export function ActionField({ field, onClick }: ActionFieldProps) {
  const [width, setWidth] = useState(0);
  const image = field.image ?? field.renderableImage?.value;
  const isPicture = field.viewType === ValueType.IMAGE_VALUE;
  const action = field.next?.action ?? field.renderableImage?.action;
  // If the card has a button, that button runs the same action. Screen readers couldn't reach it
  // inside another button, so the area around it isn't one.
  const hasButton = !isPicture && Boolean(field.next?.value && field.next.action);
  return (
    <Pressable
      {...(hasButton
        ? { accessible: false, tabIndex: -1 }
        : {
            role: 'button',
            // A card needs no label, because screen readers read its texts.
            'aria-label': isPicture ? image?.alternateText || field.title?.text : undefined,
          })}
      onLayout={({ nativeEvent }: LayoutChangeEvent) => setWidth(nativeEvent.layout.width)}
      onPress={() => action && onClick?.(action)}
    >
      {isPicture ? (
        <Banner image={image} width={width} />
      ) : (
        <ActionCard field={field} image={image} />
      )}
    </Pressable>
  );
}

/** A picture as wide as the field, in its own proportions. */
function Banner({ image, width }: { image?: ImageValue; width: number }) {
  if (!image) {
    return null;
  }
  const aspectRatio = (image.width ?? 0) / (image.height ?? 0) || 1;
  return (
    // This keeps the space free until the width is known, so that the views below don't move.
    <View style={{ aspectRatio }}>
      <TesselImageComponent
        value={{ ...image, width, height: width / aspectRatio, resizeMode: 'cover' }}
      />
    </View>
  );
}

function ActionCard({ field, image }: { field: ActionFieldValue; image?: ImageValue }) {
  const { gray } = useTheme().theme.colors;
  const drawCard = useCardMapper();
  const card: RichCard = {
    type: ValueType.RICH_CARD,
    viewType: CardsViewType.RICH_CARD,
    orientation: OrientationType.LANDSCAPE,
    icon: image,
    iconSize: 'MEDIUM',
    iconBackgroundColor: gray[50],
    title: { value: { ...field.title } },
    description: { value: { ...field.description } },
    tagValue: field.tagValue,
    next: field.next?.value && endButton(field.next, field.next.value, field.title?.text),
    style: { alignItems: 'center' },
  };
  return drawCard?.(card);
}

/** Most of these buttons show only an arrow. Screen readers read the card's title for it. */
function endButton(
  next: RenderableComponent<ButtonValue>,
  value: ButtonValue,
  title: string | undefined,
): RenderableComponent<ButtonValue> {
  const { image } = value;
  return {
    ...next,
    value: {
      ...value,
      ...(image && !value.title && { image: { alternateText: title, ...image } }),
      style: { padding: 0 },
    },
  };
}
