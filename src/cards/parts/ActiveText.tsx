import type { ComponentProps } from 'react';

import { useActionHandler } from '@/actions/useActionHandler';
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
  const { handler } = useActionHandler();
  return <TesselRichTextView {...props} onAction={(action) => void handler(action)} />;
}
