import type { ComponentProps } from 'react';
import { useTapAction } from '@/actions/useTapAction';
import { TesselRichTextView } from '@/designsystem/text/TesselRichTextView';

type Props = Omit<ComponentProps<typeof TesselRichTextView>, 'onAction'>;

/** A rich text whose buttons run their actions. Few texts have buttons: the others cost no handler. */
export function ActiveText(props: Props) {
  return props.richTextValue?.actionButtons?.length ? (
    <TextWithButtons {...props} />
  ) : (
    <TesselRichTextView {...props} />
  );
}

function TextWithButtons(props: Props) {
  const tap = useTapAction();
  return <TesselRichTextView {...props} onAction={tap} />;
}
