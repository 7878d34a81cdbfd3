/** Replaced by the text of the chart page when scripts/framePages.js bundles it. */
declare const BUNDLED_CHART_PAGE: string;

/** The whole page, program and library included. It is large: import this module when a chart is opened, not before. */
export const chartPage = BUNDLED_CHART_PAGE;
