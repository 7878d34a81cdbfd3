import { StyleSheet } from 'react-native';
import { Loading } from '.';

/** A loading indicator above rows that are about to be replaced; give them the style `outdatedRows`. */
export const LoadingOverRows = () => <Loading size="large" style={styles.sign} />;

const styles = StyleSheet.create({
  sign: { position: 'absolute', top: '30%', alignSelf: 'center', pointerEvents: 'none' },
  rows: { opacity: 0.4 },
});

export const outdatedRows = styles.rows;
