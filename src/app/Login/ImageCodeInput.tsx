import type { Ref } from 'react';
import { Image, Pressable, StyleSheet, Text, type TextInput } from 'react-native';
import { CustomInput } from '@/components/CustomInput';
import { toHalfWidth } from '@/utils/number';

interface ImageCodeInputProps {
  /** The picture's URI; empty until it is loaded. */
  image: string;
  onRefresh: () => void;
  value: string;
  onChange: (code: string) => void;
  inputRef?: Ref<TextInput>;
}

/** The field for the image captcha. Tapping the picture loads another one. */
export function ImageCodeInput({ image, onRefresh, value, onChange, inputRef }: ImageCodeInputProps) {
  return (
    <CustomInput
      name="safety"
      inputRef={inputRef}
      value={value}
      onChangeText={(text) => onChange(toHalfWidth(text).replace(/\s/g, ''))}
      placeholder="请输入验证码"
      autoCapitalize="none"
      autoComplete="off"
      autoCorrect={false}
      suffix={
        <Pressable accessibilityRole="button" accessibilityLabel="换一张验证码" onPress={onRefresh} style={styles.box}>
          {image ? (
            <Image source={{ uri: image }} style={styles.picture} />
          ) : (
            <Text style={styles.hint}>点击获取验证码</Text>
          )}
        </Pressable>
      }
    />
  );
}

const styles = StyleSheet.create({
  // light in both themes, since the pictures are made for a light background
  box: {
    alignItems: 'center',
    justifyContent: 'center',
    width: 88,
    height: 32,
    marginRight: 4,
    borderRadius: 4,
    overflow: 'hidden',
    backgroundColor: '#DCDCDC',
  },
  picture: { width: 90, height: 35 },
  hint: { fontSize: 12, color: '#3A3A3A' },
});
