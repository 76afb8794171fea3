import { Movie } from '../../../framework/movie/movie'
import { getSessionValue, setSessionValue } from '../../core/session/sessionValues'
import { releaseFeatureRes } from '../../ui/memory/resourceRelease'

const OPEN = 'dice_anim'
const names = (): string[] => getSessionValue<string[]>(OPEN) ?? []

/** No cleaning takes the movies of the dice away: what was used stands in a list until the panel closes. */
export function registerDiceAnim(stem: string): string[] {
  const files = ['_ske_json', '_tex_json', '_tex_png'].map((end) => stem + end)
  if (names().includes(files[0]!)) return []
  setSessionValue(OPEN, [...files, ...names()])
  return files
}

/** One that cannot be had is missed later, and nobody waits for it. */
export async function loadDiceMovies(...stems: string[]): Promise<void> {
  for (const stem of stems) registerDiceAnim(stem)
  await Promise.all(stems.map((stem) => Movie.preload(`${stem}_ske_json`).catch(console.warn)))
}

/** With those that stand in the layout. */
export function releaseDiceMovies(): void {
  const movies = names().filter((name) => name.endsWith('_ske_json'))
  releaseFeatureRes('dice', [], [...movies, 'dice_man_ske_json', 'dice_man_1_ske_json'])
  setSessionValue(OPEN, [])
}
