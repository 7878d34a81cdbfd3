import { type ReactNode, useLayoutEffect, useState } from 'react';
import { Pressable, StyleSheet } from 'react-native';
import { CustomInput, type CustomInputProps } from '@/components/CustomInput';
import { Icon } from '@/components/Icon';
import { keepCaret } from '@/platform/keyboard';
import { useGlobalStore } from '@/stores/global';

interface PasswordInputProps extends Omit<CustomInputProps, 'secureTextEntry' | 'suffix' | 'name'> {
  /** Whether the text is visible. By default the field has this state itself. */
  isShown?: boolean;
  onShownChange?: (isShown: boolean) => void;
  /** Before the eye icon. */
  extra?: ReactNode;
}

/** A password field with an eye icon that shows the text. */
export function PasswordInput({ isShown, onShownChange, extra, ...rest }: PasswordInputProps) {
  const color = useGlobalStore((state) => state.colors.textInactive);
  const [ownShown, setOwnShown] = useState(false);
  const shown = isShown ?? ownShown;
  // biome-ignore lint/correctness/useExhaustiveDependencies: each change needs it
  useLayoutEffect(keepCaret, [shown]);
  const toggle = () => {
    setOwnShown(!shown);
    onShownChange?.(!shown);
  };
  return (
    <CustomInput
      name="lock"
      secureTextEntry={!shown}
      autoCapitalize="none"
      autoCorrect={false}
      suffix={
        <>
          {extra}
          <Pressable
            accessibilityRole="button"
            accessibilityLabel={shown ? '隐藏密码' : '显示密码'}
            hitSlop={{ top: 12, bottom: 12, right: 12 }}
            onPress={toggle}
            style={styles.eye}
          >
            <Icon name={shown ? 'eye' : 'eye-invisible'} size={20} color={color} />
          </Pressable>
        </>
      }
      {...rest}
    />
  );
}

const styles = StyleSheet.create({ eye: { alignItems: 'flex-end', width: 35 } });
