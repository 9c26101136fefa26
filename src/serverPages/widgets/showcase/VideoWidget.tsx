import { View } from 'react-native';
import type { VideoCardData } from '@/network/wire/showcase';
import type { WidgetProps } from '@/network/wire/widget';
import { listOf, textOf } from '@/platform/json';
import { FILM_SERVICE_ORIGIN } from '@/platform/settings/buildSettings';
import { EmbeddedPage } from './EmbeddedPage';

/** Players of the film service, one below the other. They only start when the user presses them. */
export function VideoWidget({ widgetData }: WidgetProps<VideoCardData>) {
  const films = listOf(widgetData.renderableComponents);
  const addresses = new Set(
    films.flatMap(({ value }) => playerAddress(textOf(value?.video?.videoId)) ?? []),
  );
  return (
    <View>
      {[...addresses].map((address, index) => (
        <View key={address} style={{ height: 300 }}>
          <EmbeddedPage address={address} title={`Video ${index + 1} of ${addresses.size}`} />
        </View>
      ))}
    </View>
  );
}

/** Ids have only letters, digits, "_" and "-". Others could lead to another page of the service. */
function playerAddress(videoId: string): string | undefined {
  return /^[\w-]+$/.test(videoId) ? `${FILM_SERVICE_ORIGIN}/embed/${videoId}` : undefined;
}
