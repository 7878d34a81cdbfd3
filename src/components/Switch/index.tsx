/*
 * Wraps the platform's switch in the theme's colours. It is controlled: it keeps showing `value`
 * until the caller passes a new one.
 */
import { Switch as PhoneSwitch } from 'react-native';
import { useGlobalStore } from '@/stores/global';

interface SwitchProps {
  value: boolean;
  onChange: (value: boolean) => void;
  /**
   * Required, since the switch has no text of its own.
   */
  accessibilityLabel: string;
}

export function Switch({ value, onChange, accessibilityLabel }: SwitchProps) {
  const colors = useGlobalStore((state) => state.colors);
  return (
    <PhoneSwitch
      accessibilityLabel={accessibilityLabel}
      value={value}
      onValueChange={onChange}
      trackColor={{ false: colors.common300, true: colors.primary }}
      thumbColor="#fff"
      {...{ activeThumbColor: '#fff' }} // otherwise a browser uses its own colour for the knob
    />
  );
}
