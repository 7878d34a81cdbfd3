/*
 * Runs a captcha puzzle as a state machine in which each phase starts its own work. Entering
 * 'loading' fetches a puzzle from `source` and leads to 'open' or 'failed'. A finished slide in
 * 'open' is checked and leads to 'passed' or 'refused'. After a pause, a pass hands the challenge
 * id to the caller, while a refusal goes back to 'loading'.
 */
import { type RefObject, useEffect, useEffectEvent, useState } from 'react';
import type { HtmlFrameHandle } from '@/platform/HtmlFrame';
import type { CaptchaChallenge } from '@/services/http/api/verification';
import type { PuzzleSource } from './puzzles';
import type { PageMessage, Verdict } from './sliderPage';

/** Time to read the result. */
const PASSED_MS = 700;
const REFUSED_MS = 900;

interface Puzzle {
  phase: 'loading' | 'failed' | 'open' | 'passed' | 'refused';
  /** Stays visible below the spinner while the next one loads. */
  challenge?: CaptchaChallenge;
  /** The reason of the refusal. */
  text?: string;
}

interface ChallengeOptions {
  source: PuzzleSource;
  /** The page that shows the puzzle. */
  frame: RefObject<HtmlFrameHandle | null>;
  onSuccess: (captchaId: string) => void;
}

/** Loads one puzzle after another until one is solved. Stops when the widget is unmounted. */
export function useChallenge({ source, frame, onSuccess }: ChallengeOptions) {
  const [puzzle, setPuzzle] = useState<Puzzle>({ phase: 'loading' });
  const { phase, challenge } = puzzle;
  // Changes nothing while a puzzle is already loading. Otherwise the old challenge stays in the
  // state, and the change of phase makes the effect below fetch the next one.
  const load = () => setPuzzle((current) => (current.phase === 'loading' ? current : { ...current, phase: 'loading' }));

  const enterPhase = useEffectEvent(() => {
    const tellPage = (verdict: Verdict) => frame.current?.postMessage(JSON.stringify(verdict));
    if (phase === 'loading') {
      void source.get().then((next) => setPuzzle(next ? { phase: 'open', challenge: next } : { phase: 'failed' }));
    }
    if (phase === 'passed' && challenge) {
      tellPage({ type: 'passed' });
      // The returned function becomes the cleanup of the effect, so leaving the phase or
      // unmounting cancels the timer.
      return after(PASSED_MS, () => onSuccess(challenge.id));
    }
    if (phase === 'refused') {
      tellPage({ type: 'refused', text: puzzle.text ?? '' });
      return after(REFUSED_MS, load);
    }
    return undefined;
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: a phase is entered once
  useEffect(() => enterPhase(), [phase]);

  const check = async (drag: Extract<PageMessage, { type: 'slide_end' }>['drag']) => {
    if (phase !== 'open' || !challenge) return;
    const result = await source.check(challenge, { ...drag, data: challenge.data ?? {} });
    const verdict: Puzzle =
      'id' in result ? { phase: 'passed', challenge } : { phase: 'refused', challenge, text: result.refusal };
    // The phase may have changed during the request. The verdict counts only while this same
    // challenge is still open, so a late answer can't replace a reloaded puzzle.
    setPuzzle((current) => (current.phase === 'open' && current.challenge === challenge ? verdict : current));
  };

  const onMessage = (text: string) => {
    const message = JSON.parse(text) as PageMessage;
    // Messages of other types load a new puzzle, except after a pass: leaving 'passed' would
    // cancel the timer that reports success.
    if (message.type === 'slide_end') void check(message.drag);
    else if (phase !== 'passed') load();
  };
  return { ...puzzle, load, onMessage };
}

function after(milliseconds: number, action: () => void) {
  const timer = setTimeout(action, milliseconds);
  return () => clearTimeout(timer);
}
