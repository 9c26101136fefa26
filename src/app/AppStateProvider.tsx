import type { PropsWithChildren } from 'react';
import { ContentComponentProvider } from '@/designsystem/layout/ContentComponentProvider';
import { TesselThemeProvider } from '@/designsystem/theme/TesselThemeProvider';
import { NetworkManagerProvider } from '@/platform/connectivity/NetworkManagerProvider';
import { DeviceStateProvider } from '@/platform/device/DeviceStateProvider';
import { FirebaseRemoteConfigProvider } from '@/platform/remoteConfig/FirebaseRemoteConfigProvider';

/** What every screen may ask its context for; each provider may use those outside it. */
export function AppStateProvider({ children }: PropsWithChildren) {
  return (
    <FirebaseRemoteConfigProvider>
      <DeviceStateProvider>
        <TesselThemeProvider>
          <ContentComponentProvider>
            <NetworkManagerProvider>{children}</NetworkManagerProvider>
          </ContentComponentProvider>
        </TesselThemeProvider>
      </DeviceStateProvider>
    </FirebaseRemoteConfigProvider>
  );
}
