/*
 * Shows earlier chosen instruments as wrapping chips, with an edit mode for removing them. The
 * list belongs to the caller: selecting and removing are only reported through callbacks, and the
 * sole state kept here is whether editing is on. That state decides which handler a chip receives,
 * so a chip can be either selected or removed, but not both at once.
 */
import { useState } from 'react';
import { Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';
import type { FoundInstrument } from '@/components/hooks/useSearchHistory';
import { Icon } from '@/components/Icon';
import { marketTagColors } from '@/components/styles';
import { useGlobalStore } from '@/stores/global';
import { splitInstrumentId } from '@/utils/instrument';

interface SearchHistoryProps {
  /**
   * The ids serve as React keys, so an instrument may appear only once.
   */
  list: readonly FoundInstrument[];
  onSelect: (instrument: FoundInstrument) => void;
  onRemove: (instrument: FoundInstrument) => void;
  /**
   * Called on the first press, without a question in between.
   */
  onRemoveAll: () => void;
}

export function SearchHistory({ list, onSelect, onRemove, onRemoveAll }: SearchHistoryProps) {
  const colors = useGlobalStore((state) => state.colors);
  // Lost on unmounting, so a history that was hidden during a search comes back with editing off.
  const [isEditing, setIsEditing] = useState(false);
  // With "handled", a tap on a chip works while the keyboard is open; otherwise the first tap
  // would only close it. The `hitSlop` of 12 on each side turns the 18-point edit icon into a
  // target of 42 points.
  return (
    <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.content}>
      <View style={styles.heading}>
        <Text accessibilityRole="header" style={[styles.title, { color: colors.textSecondary }]}>
          历史搜索记录
        </Text>
        {isEditing ? (
          <>
            <TextButton text="全部删除" onPress={onRemoveAll} />
            <TextButton text="完成" onPress={() => setIsEditing(false)} />
          </>
        ) : (
          <Pressable accessibilityRole="button" aria-label="编辑" hitSlop={12} onPress={() => setIsEditing(true)}>
            <Icon name="delete" size={18} color={colors.textTertiary} />
          </Pressable>
        )}
      </View>
      <View style={styles.chips}>
        {list.map((instrument) => (
          <Chip
            key={instrument.instrumentId}
            instrument={instrument}
            onPress={isEditing ? undefined : () => onSelect(instrument)}
            onRemove={isEditing ? () => onRemove(instrument) : undefined}
          />
        ))}
      </View>
    </ScrollView>
  );
}

function TextButton({ text, onPress }: { text: string; onPress: () => void }) {
  const color = useGlobalStore((state) => state.colors.textLink);
  return (
    <Pressable accessibilityRole="button" hitSlop={12} onPress={onPress}>
      <Text style={[styles.action, { color }]}>{text}</Text>
    </Pressable>
  );
}

interface ChipProps {
  instrument: FoundInstrument;
  /**
   * Left out while editing, which disables the chip.
   */
  onPress?: () => void;
  /**
   * Its presence is what shows the cross.
   */
  onRemove?: () => void;
}

function Chip({ instrument: { instrumentId, instrumentName }, onPress, onRemove }: ChipProps) {
  const colors = useGlobalStore((state) => state.colors);
  // Upper case serves both the shown tag and the colour lookup: "sh" is displayed and looked up as
  // "SH". A market without a colour of its own takes the normal text colour.
  const market = splitInstrumentId(instrumentId).market.toUpperCase();
  return (
    <View style={[styles.chip, { backgroundColor: colors.background }]}>
      <Pressable accessibilityRole="button" disabled={!onPress} style={styles.instrument} hitSlop={6} onPress={onPress}>
        <Text style={[styles.market, { color: marketTagColors[market] ?? colors.text }]}>{market}</Text>
        <Text numberOfLines={1} style={[styles.name, { color: colors.textSecondary }]}>
          {instrumentName || instrumentId}
        </Text>
      </Pressable>
      {onRemove && (
        <Pressable accessibilityRole="button" aria-label={`删除${instrumentName}`} hitSlop={8} onPress={onRemove}>
          <Icon name="close" size={14} color={colors.textTertiary} />
        </Pressable>
      )}
    </View>
  );
}

/**
 * Names are cut at a width of 120, so a long one can't fill the whole row. The chip's radius is
 * half its height of 32, which makes the ends round.
 */
const styles = StyleSheet.create({
  content: { padding: 16, gap: 14 },
  heading: { flexDirection: 'row', alignItems: 'center', gap: 18 },
  title: { flex: 1, fontSize: 15, lineHeight: 22, fontWeight: '500' },
  action: { fontSize: 14, lineHeight: 22 },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: 10 },
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    height: 32,
    paddingHorizontal: 12,
    borderRadius: 16,
  },
  instrument: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  market: { fontSize: 12 },
  name: { maxWidth: 120, fontSize: 14, lineHeight: 20 },
});
