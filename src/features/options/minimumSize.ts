import { useAnswer } from '@/components/hooks/useAnswer';
import { useIsLasting } from '@/components/hooks/useIsLasting';
import { getScaleLimitConfigListApi } from '@/services/http/api/options';
import type { CallOptions } from '@/services/http/types';
import { useAppStore } from '@/stores/app';
import { listIn } from '@/utils/number';

/** The smallest size of orders for a product, in 万. */
interface ScaleLimitConfig {
  productType: string;
  minScale: number;
}

/** All callers share one request, which is never aborted. */
let limits: Promise<ScaleLimitConfig[] | undefined> | undefined;

async function load(): Promise<ScaleLimitConfig[] | undefined> {
  const { data } = await getScaleLimitConfigListApi({ isQuiet: true });
  return listIn(data?.payLoad);
}

export function clearScaleLimitConfigCache(): void {
  limits = undefined;
}

/** Empty when the limits could not be loaded; the next call then tries again. */
export async function fetchScaleLimitConfigList(): Promise<ScaleLimitConfig[]> {
  limits ??= load();
  const mine = limits;
  const loaded = await mine;
  if (!loaded && limits === mine) clearScaleLimitConfigCache();
  return loaded ?? [];
}

export const buildScaleLimitMap = (list: readonly ScaleLimitConfig[]): ReadonlyMap<string, number> =>
  new Map(list.map(({ productType, minScale }) => [productType, minScale]));

/** The default when neither the product nor the system has a limit. */
const FALLBACK = 50;

/** The minimum size of enquiries for all products, in 万. */
export const smallestEnquiry = (): number =>
  useAppStore.getState().systemConfig.systemVariable.OPTION_MIN_EXECUTE_NOTIONAL ?? FALLBACK;

const askLimits = (_: object, options?: CallOptions) => getScaleLimitConfigListApi({ ...options, isQuiet: true });

/** An order waits no longer for the limits: then the default counts, as after a failure. */
const LONGEST_WAIT_MS = 5000;

/** The minimum size of orders for a product, in 万; 0 for no limit. */
export function useSmallestSize(productType: string) {
  const { data, isLoading, reload } = useAnswer(askLimits, {});
  const isLate = useIsLasting(isLoading, LONGEST_WAIT_MS);
  if (isLoading && !isLate) return { name: '最小规模', freshness: 'loading', reload } as const;
  const value = buildScaleLimitMap(listIn(data?.payLoad) ?? []).get(productType) ?? smallestEnquiry();
  return { name: '最小规模', value, freshness: 'loaded', reload } as const;
}
