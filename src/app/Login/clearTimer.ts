interface TimerHolder {
  intervalTimer?: ReturnType<typeof setInterval>;
}

/** Stops the timer that a login page has left running. For new pages: none leaves one so far. */
export function clearTimer({ intervalTimer }: TimerHolder, isLoggedOut: boolean): void {
  if (isLoggedOut) clearInterval(intervalTimer);
}
