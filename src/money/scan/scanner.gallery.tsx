/*
 * Shows the scanner in the gallery, with buttons that drive it and a list of what it reports. The
 * buttons act through the scanner's ref, and its callbacks come back as lines of text that are
 * added below in the order they arrive.
 */
import { useRef, useState } from 'react';
import { Button, StyleSheet, Text, View } from 'react-native';
import type { GalleryEntry } from '@/gallery/GalleryEntry';
import type { CameraViewHandle } from '@/native/contracts/scanner';
import { nativeModule } from '@/native/nativeModule';
import { Scanner } from './Scanner';

/** The panel of the simulated phone sets what the camera sees, and which photos there are. */
function ScannerTrial() {
  const scanner = useRef<CameraViewHandle>(null);
  const [reports, setReports] = useState<string[]>([]);
  // The update builds on the latest list, so two reports that arrive before the next render are
  // both kept.
  const note = (report: string) => setReports((before) => [...before, report]);

  // Errors are left to the caller: the "Photos" button notes any rejection as "Nothing chosen".
  async function pickPicture() {
    const size = { width: 300, height: 300, cropping: false };
    const { path } = await nativeModule('ImagePicker').openImagePicker(size);
    // The code in the picture isn't returned here. The scanner reports it through its callbacks,
    // like one from the camera.
    scanner.current?.processImageFromGallery(path);
  }

  return (
    <View>
      <View style={styles.camera}>
        <Scanner
          ref={scanner}
          onQrDetected={(text, source) => note(`${source}: ${text}`)}
          onQRDetectionFailed={() => note('No payment code')}
          onPreviewStateChange={(isStreaming) => note(isStreaming ? 'Live' : 'Dark')}
          isTorchOn={(isOn) => note(isOn ? 'Torch on' : 'Torch off')}
        />
      </View>
      <View style={styles.buttons}>
        <Button title="Pause" onPress={() => scanner.current?.pauseCamera()} />
        <Button title="Resume" onPress={() => scanner.current?.resumeCamera()} />
        <Button title="Torch" onPress={() => scanner.current?.toggleTorch()} />
        <Button
          title="Photos"
          onPress={() => void pickPicture().catch(() => note('Nothing chosen'))}
        />
      </View>
      {reports.map((report, index) => (
        <Text key={index}>{report}</Text>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  camera: { height: 300, overflow: 'hidden' },
  buttons: { flexDirection: 'row', justifyContent: 'space-between', paddingVertical: 8 },
});

export const gallery: GalleryEntry[] = [{ name: 'Live picture', draw: () => <ScannerTrial /> }];
