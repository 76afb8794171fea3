import { put } from '../../../framework/runtime/events'

/** Values that features share until the player goes back to the login. */
const values = new Map<string, any>()
let guides = 0

export function getSessionValue<T = any>(key: string): T {
  return values.get(key)
}

export function setSessionValue(key: string, value: unknown): void {
  values.set(key, value)
  if (key === 'in_fight') put('user_scene_change')
}

export function resetSessionValues(): void {
  values.clear()
  guides = 0
}

/** Counts the guides that run now. */
export function changeGuiding(running: boolean): void {
  guides += running ? 1 : -1
  console.log('在引导', guides)
  put('is_guiding', guides > 0)
}

export function isGuideActive(): boolean {
  if (guides > 0) console.log('_guiding', guides)
  return guides > 0
}
