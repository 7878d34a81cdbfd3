import { Circle, G, Path, Rect } from '@/platform/svg';

/** The flags measure 30 × 20. Plain areas extend beyond the edges, so that a round flag can show more of them. */
const Field = ({ color }: { color: string }) => <Rect x={-30} y={-20} width={90} height={60} fill={color} />;

/** A five-pointed star; `turn` in degrees moves its first point from the top. */
function star(x: number, y: number, radius: number, turn = 0) {
  const corners = Array.from({ length: 5 }, (_, index) => {
    const angle = ((index * 144 + turn - 90) * Math.PI) / 180; // every second corner, which makes the lines cross
    return `${(x + radius * Math.cos(angle)).toFixed(2)} ${(y + radius * Math.sin(angle)).toFixed(2)}`;
  });
  return `M${corners.join('L')}Z`;
}

const chinaStars = [
  star(5, 5, 3),
  star(10, 2, 1, 239),
  star(12, 4, 1, 262),
  star(12, 7, 1, 286),
  star(10, 9, 1, 309),
].join('');

export const ChinaFlag = () => (
  <>
    <Field color="#ee1c25" />
    <Path d={chinaStars} fill="#ffde00" />
  </>
);

const petal =
  'M15 10.6C12.9 9.9 11.6 7.6 12.3 5.6 12.9 3.9 14.9 3.2 16.9 4.2 16 5.2 16.2 6.5 16.6 7.4 17.1 8.8 16.5 10 15 10.6Z';

export const HongKongFlag = () => (
  <>
    <Field color="#de2910" />
    {[0, 72, 144, 216, 288].map((turn) => (
      <G key={turn} transform={`rotate(${turn} 15 10)`}>
        <Path d={petal} fill="#fff" stroke="#de2910" strokeWidth={0.45} />
        <Circle cx={14.2} cy={6.2} r={0.5} fill="#de2910" />
      </G>
    ))}
  </>
);

const stripe = 20 / 13;
const whiteStripes = Array.from({ length: 6 }, (_, index) => `M0 ${((index * 2 + 1.5) * stripe).toFixed(2)}H30`).join(
  '',
);
/** Nine rows with six and five stars alternately; at this size a star is a dot. */
const unionStars = Array.from({ length: 9 }, (_, row) =>
  Array.from(
    { length: 6 - (row % 2) },
    (_, column) => `M${1 + column * 2 + (row % 2)} ${(1.1 + row * 1.07).toFixed(2)}h.01`,
  ).join(''),
).join('');

export const UnitedStatesFlag = () => (
  <>
    <Field color="#b22234" />
    <Path d={whiteStripes} stroke="#fff" strokeWidth={stripe} />
    <Rect width={12} height={stripe * 7} fill="#3c3b6e" />
    <Path d={unionStars} stroke="#fff" strokeWidth={0.7} strokeLinecap="round" />
  </>
);
