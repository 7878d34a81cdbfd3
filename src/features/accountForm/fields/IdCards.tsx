/*
 * Renders the photo fields for an identity document, with one side or both sides in a field. Each
 * side is a card that previews the stored picture when the field value yields an id, and shows a
 * line drawing otherwise. Pressing the caption opens the picture chooser, and the chosen local
 * file goes up through onPicture. Nothing is uploaded or kept here, so the preview changes only
 * when a new id comes down in the props.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { useIsMounted } from '@/components/hooks/useIsMounted';
import { choosePicture } from '@/features/upload/chooseFile';
import { StoredFilePreview } from '@/features/upload/StoredFilePreview';
import type { LocalFile } from '@/platform/localFile';
import { Path, Svg } from '@/platform/svg';
import { useGlobalStore } from '@/stores/global';
import { storedId } from '../storedId';
import type { FieldProps } from '../types';

type Side = 'front' | 'back';

/** One side of an identity document. */
export const FrontIdCard = (props: FieldProps) => <OneSide side="front" {...props} />;
export const BackIdCard = (props: FieldProps) => <OneSide side="back" {...props} />;

/**
 * Calls onPicture without a position because the value is a single id; IdCards adds 0 or 1.
 */
function OneSide({ side, value, onPicture, testID }: FieldProps & { side: Side }) {
  return (
    <View style={styles.single}>
      <CardPicture side={side} id={storedId(value)} onPick={(picture) => onPicture(picture)} testID={testID} />
    </View>
  );
}

/** Both sides in one field, whose value is the list of the two ids. */
export function IdCards({ value, onPicture, testID }: FieldProps) {
  // A value that isn't a list leaves both sides undefined. The check also stops a plain string
  // from being split into its characters.
  const [front, back] = Array.isArray(value) ? value : [];
  // Positions 0 and 1 match the order of the destructuring above, so they must change together or
  // pictures land on the wrong side. Only the front card gets the testID, which keeps it unique
  // within the field.
  return (
    <View style={styles.pair}>
      <View style={styles.half}>
        <CardPicture side="front" id={storedId(front)} onPick={(picture) => onPicture(picture, 0)} testID={testID} />
      </View>
      <View style={styles.half}>
        <CardPicture side="back" id={storedId(back)} onPick={(picture) => onPicture(picture, 1)} />
      </View>
    </View>
  );
}

interface CardPictureProps {
  side: Side;
  id?: string;
  onPick: (picture: LocalFile) => void;
  testID?: string;
}

function CardPicture({ side, id, onPick, testID }: CardPictureProps) {
  const colors = useGlobalStore((state) => state.colors);
  const isMounted = useIsMounted();
  const choose = async () => {
    const picture = await choosePicture();
    // The chooser may give nothing, and the card may be gone by the time it answers; in both cases
    // nothing is reported.
    if (picture && isMounted.current) onPick(picture);
  };

  const caption = side === 'front' ? '拍摄正面' : '拍摄反面';
  return (
    <View style={[styles.card, { borderColor: colors.border, backgroundColor: colors.background }]}>
      <View style={styles.picture}>{id ? <StoredFilePreview id={id} /> : <CardDrawing side={side} />}</View>
      <Pressable
        testID={testID}
        accessibilityRole="button"
        accessibilityLabel={id ? `${caption}，已上传，点击更换` : caption}
        hitSlop={{ bottom: 8 }}
        onPress={() => void choose()}
        style={({ pressed }) => [styles.caption, { borderColor: colors.border }, pressed && styles.faded]}
      >
        <Text style={[styles.captionText, { color: colors.textLink }]}>{id ? `重新${caption}` : caption}</Text>
      </Pressable>
    </View>
  );
}

/**
 * The outline runs from 2 to 98 across and from 2 to 58 down in a 100 by 60 view, which leaves
 * room for half of the 2.5 wide stroke at each edge.
 */
const OUTLINE = 'M8 2h84a6 6 0 0 1 6 6v44a6 6 0 0 1-6 6H8a6 6 0 0 1-6-6V8a6 6 0 0 1 6-6z';
/**
 * Each drawing starts with an absolute move, so it can be appended to the closed outline without a
 * separator.
 */
const DRAWINGS = {
  front: 'M72 14a8 8 0 1 1 0 16 8 8 0 0 1 0-16zM58 46c1-8 6-11 14-11s13 3 14 11M14 18h28M14 30h20M14 46h32',
  back: 'M22 12a10 10 0 1 1 0 20 10 10 0 0 1 0-20zM42 18h42M42 27h30M14 46h72',
};

/** A drawing of the side to photograph. */
function CardDrawing({ side }: { side: Side }) {
  return (
    <Svg width={90} height={54} viewBox="0 0 100 60" fill="none" aria-hidden>
      <Path d={`${OUTLINE}${DRAWINGS[side]}`} stroke="rgb(172, 182, 241)" strokeWidth={2.5} strokeLinecap="round" />
    </Svg>
  );
}

const styles = StyleSheet.create({
  single: { width: '50%', minWidth: 160, alignSelf: 'center' },
  pair: { flexDirection: 'row', justifyContent: 'space-between' },
  half: { width: '47%' },
  card: { borderWidth: 1, borderRadius: 8, overflow: 'hidden' },
  picture: { height: 120, alignItems: 'center', justifyContent: 'center' },
  caption: { minHeight: 32, alignItems: 'center', justifyContent: 'center', borderTopWidth: 1 },
  captionText: { fontSize: 12, lineHeight: 18 },
  faded: { opacity: 0.5 },
});
