/** Speed tests in a row without a usable server after which the banner says that the network is slow. */
const ALL_SLOW_HINT_ROUNDS = 2;

type BannerUpdater = (status: { isNetworkSlow: boolean }) => void;

let allSlowRounds = 0;
let updateBanner: BannerUpdater | null = null;

export function registerNetworkBannerUpdater(updater: BannerUpdater | null): void {
  updateBanner = updater;
}

export const hideSlowNetworkBanner = (): void => updateBanner?.({ isNetworkSlow: false });

/** How many speed tests in a row found no usable server. */
export const getAllSlowRound = (): number => allSlowRounds;

/** A speed test found no server that answers in time. */
export function incrementAllSlowRound(): void {
  allSlowRounds += 1;
  if (allSlowRounds >= ALL_SLOW_HINT_ROUNDS) updateBanner?.({ isNetworkSlow: true });
}

export function resetAllSlowRound(): void {
  allSlowRounds = 0;
  hideSlowNetworkBanner();
}
