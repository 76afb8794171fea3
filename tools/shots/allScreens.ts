/*
 * Imports every file in the screens folder at once and returns their lists in directory order; one
 * failed import rejects the whole.
 */
import { readdirSync } from 'node:fs'
import type { Screen } from './screen'

/** Of each feature. */
export async function allScreens(): Promise<Screen[][]> {
  const files = readdirSync(new URL('screens', import.meta.url))
  const features = await Promise.all(
    files.map((file): Promise<{ screens: Screen[] }> => import(`./screens/${file}`)),
  )
  return features.map(({ screens }) => screens)
}
