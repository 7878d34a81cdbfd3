import { getScaleLimitConfigListApi } from '@/services/http/api/options';
import { useAppStore } from '@/stores/app';

/** Smallest sizes by product, in 万; undefined when they could not be loaded. */
type Limits = ReadonlyMap<string, number>;

/** All callers share one request, which is never aborted. */
let limits: Promise<Limits | undefined> | undefined;

async function load(): Promise<Limits | undefined> {
  const { data } = await getScaleLimitConfigListApi({ isQuiet: true });
  const list = data?.payLoad;
  return Array.isArray(list) ? new Map(list.map(({ productType, minScale }) => [productType, minScale])) : undefined;
}

/** Each order form calls this when it opens, since the broker may change the limits. */
export function reloadSmallestSizes(): void {
  const mine = load();
  limits = mine;
  void mine.then((loaded) => {
    if (!loaded && limits === mine) limits = undefined; // the next check loads them again
  });
}

/** The default when neither the product nor the system has a limit. */
const FALLBACK = 50;

/** The minimum size of enquiries for all products, in 万. */
export const smallestEnquiry = (): number =>
  useAppStore.getState().systemConfig.systemVariable.OPTION_MIN_EXECUTE_NOTIONAL ?? FALLBACK;

/** The minimum size of orders for a product, in 万; 0 for no limit. */
export async function smallestSizeOf(productType: string): Promise<number> {
  if (!limits) reloadSmallestSizes();
  return (await limits)?.get(productType) ?? smallestEnquiry();
}
