/** Stands for the text of the chart page; scripts/framePages.js bundles it where it is read. */
declare const BUNDLED_CHART_PAGE: string;

/** The whole page, program and library included. It is large: import this module when a chart is opened, not before. */
export const chartPage = BUNDLED_CHART_PAGE;
