/*
 * Shows the signature box with the customer's name and the current date in China, and opens the
 * signature pad when the box is pressed. The form keeps only the id of the uploaded picture. A
 * signature made here is shown from its own data URL, while one that was there before is fetched
 * by its id.
 */
import { useState } from 'react';
import { Image, Pressable, StyleSheet, Text, View } from 'react-native';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { useStoredFile } from '@/features/upload/useStoredFile';
import { useGlobalStore } from '@/stores/global';
import { chinaNow } from '@/utils/chinaTime';
import { storedId } from '../storedId';
import type { FieldProps } from '../types';
import { type Signature, SignaturePad } from './SignaturePad';

/** The customer's signature under the whole application. */
export function SignatureField({ value, values, onChange, testID }: FieldProps) {
  const { colors, theme } = useGlobalStore();
  const quietColor = useQuietColor();
  const [isSigning, setSigning] = useState(false);
  // The last signature made since this field was mounted. It is lost on unmounting, after which
  // the picture comes from the stored file.
  const [made, setMade] = useState<Signature>();
  const id = storedId(value);
  // The local picture counts only while the form holds the same id. With a made id of 7 and a
  // value of 7 the data URL is shown; if the value becomes 9, the stored file 9 is loaded instead.
  const isNew = made !== undefined && made.id === id;
  // Passing undefined for a new signature avoids asking for a picture that is already in memory.
  const stored = useStoredFile(isNew ? undefined : id);
  const picture = isNew ? made.uri : stored.uri;

  // Runs only after the upload has succeeded, since SignaturePad calls onSigned with the id of the
  // stored file.
  const sign = (signature: Signature) => {
    setMade(signature);
    setSigning(false);
    onChange(signature.id);
  };
  return (
    <View style={styles.field}>
      <Text style={[styles.text, { color: colors.text }]}>本人已阅读全部开户文件并确认上述资料真实有效</Text>
      <Pressable
        testID={testID}
        accessibilityRole="button"
        accessibilityLabel={id ? '已签名，点击重新签名' : '点击签名'}
        onPress={() => setSigning(true)}
        style={[styles.box, { borderColor: colors.border, backgroundColor: colors.secondBackground }]}
      >
        {picture ? (
          <Image source={{ uri: picture }} style={[styles.picture, theme === 'dark' && styles.dimmed]} />
        ) : (
          <Text style={[id ? styles.text : styles.invitation, { color: quietColor }]}>
            {id ? '已签名' : '点击签名'}
          </Text>
        )}
      </Pressable>
      <Text style={[styles.text, { color: colors.text }]}>姓名：{String(values.name ?? '')}</Text>
      <Text style={[styles.text, { color: colors.text }]}>日期：{chinaNow().date}</Text>
      <SignaturePad visible={isSigning} onClose={() => setSigning(false)} onSigned={sign} />
    </View>
  );
}

const styles = StyleSheet.create({
  field: { gap: 10 },
  text: { fontSize: 14, lineHeight: 20 },
  box: {
    width: '100%',
    aspectRatio: 1 / 0.6,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: 8,
    overflow: 'hidden',
  },
  invitation: { fontSize: 40, fontWeight: '700', opacity: 0.5 },
  picture: { width: '100%', height: '100%', resizeMode: 'contain', backgroundColor: '#fff' },
  dimmed: { opacity: 0.75 },
});
