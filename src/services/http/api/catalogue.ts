import type { EndpointRecord } from './endpoint';
import * as api from './index';

export interface CatalogueEntry extends EndpointRecord {
  name: string;
}

/** The catalogue as data, without the queries that some paths end in. */
export const apiCatalogue: readonly CatalogueEntry[] = Object.entries(api as Record<string, unknown>)
  .filter((entry): entry is [string, EndpointRecord] => typeof entry[1] === 'function' && 'path' in entry[1])
  .map(([name, { method, path, access }]) => ({ name, method, path: path.replace(/\?.*/, ''), access }));
