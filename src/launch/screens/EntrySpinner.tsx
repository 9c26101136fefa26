import { ActivityIndicator, StyleSheet, View } from 'react-native';

/** Stands over the screen before while an entry is handed on. */
export function EntrySpinner() {
  return (
    <View style={styles.backdrop}>
      <ActivityIndicator size="large" />
    </View>
  );
}

const styles = StyleSheet.create({
  backdrop: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(0, 0, 0, 0.3)',
  },
});
