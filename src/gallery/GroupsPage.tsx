import { Pressable, ScrollView, StyleSheet, Text } from 'react-native';
import { tesselPalette } from '@/designsystem/tokens/tesselPalette';
import { tesselTypoGraphy } from '@/designsystem/tokens/tesselTypoGraphy';
import { galleryGroups } from './entries';

interface Props {
  onOpen: (groupId: string) => void;
  onClose: () => void;
}

export function GroupsPage({ onOpen, onClose }: Props) {
  return (
    <ScrollView style={StyleSheet.absoluteFill} contentContainerStyle={styles.page}>
      {galleryGroups.map(({ id, title, entries }) => (
        <Pressable key={id} role="link" style={styles.row} onPress={() => onOpen(id)}>
          <Text style={styles.title}>{title}</Text>
          <Text style={styles.count}>{entries.length}</Text>
        </Pressable>
      ))}
      <Pressable role="button" style={styles.close} onPress={onClose}>
        <Text style={styles.closeText}>Close the gallery</Text>
      </Pressable>
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  page: { padding: 16, gap: 8 },
  row: {
    flexDirection: 'row',
    justifyContent: 'space-between',
    alignItems: 'center',
    minHeight: 48,
    paddingHorizontal: 16,
    borderRadius: 12,
    backgroundColor: tesselPalette.white,
  },
  title: { ...tesselTypoGraphy.body1.medium, color: tesselPalette.color_gray_800 },
  count: { ...tesselTypoGraphy.body2.regular, color: tesselPalette.color_gray_500 },
  close: { minHeight: 48, alignItems: 'center', justifyContent: 'center' },
  closeText: { ...tesselTypoGraphy.body2.semibold, color: tesselPalette.color_secondary_500 },
});
