import { everyone } from '../events/failures'

let context: AudioContext | null = null
const waiting = new Set<() => void>()

/** The page's one output. Null where there is none. */
export function audioOutput(): AudioContext | null {
  if (context || typeof AudioContext === 'undefined') return context
  // The sounds' own rate: decoded for the screen's usual one they take twice the memory and the time.
  context = new AudioContext({ sampleRate: 24_000 })
  context.addEventListener('statechange', tellWaiting)
  // Browsers allow sound from the first tap on, and phones take it away again after calls and locked screens.
  for (const gesture of ['pointerup', 'touchend', 'keydown'])
    addEventListener(gesture, wake, { capture: true, passive: true })
  document.addEventListener('visibilitychange', wake)
  return context
}

/** Calls once when sound can be heard; the result takes the wish back. */
export function onAudible(listener: () => void): () => void {
  waiting.add(listener)
  return () => waiting.delete(listener)
}

function wake(): void {
  if (context && context.state !== 'running' && !document.hidden) void context.resume().catch(() => {})
}

function tellWaiting(): void {
  if (context?.state !== 'running') return
  const listeners = [...waiting]
  waiting.clear()
  everyone(listeners, (listener) => listener())
}
