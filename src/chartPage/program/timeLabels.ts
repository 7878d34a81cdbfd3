import type { ChartColors } from '../messages';

/**
 * Time labels at the left, middle and right of the visible range. They stay at the plot's edges while the bars scroll.
 */
export function createTimeLabels(colors: ChartColors) {
  const row = document.body.appendChild(document.createElement('div'));
  row.className = 'times';
  const texts = [0, 1, 2].map(() => row.appendChild(document.createElement('span')));
  const changeColors = ({ textSecondary }: ChartColors) => {
    row.style.color = textSecondary;
  };
  changeColors(colors);
  return {
    show(times: string[], plotWidth: number) {
      row.style.width = `${plotWidth}px`;
      for (const [index, text] of texts.entries()) text.textContent = times[index] ?? '';
    },
    hide(hidden: boolean) {
      row.hidden = hidden;
    },
    changeColors,
    remove: () => row.remove(),
  };
}
