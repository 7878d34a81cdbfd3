interface TimerHolder {
  intervalTimer?: ReturnType<typeof setInterval>;
}

/** Stops the timer that a login page has left running. Unused, and stays: effects stop their own. */
export function clearTimer({ intervalTimer }: TimerHolder, isLoggedOut: boolean): void {
  if (isLoggedOut) clearInterval(intervalTimer);
}
