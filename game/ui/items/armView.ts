/*
 * Draws a weapon from a level or a skin. `lookOf` turns the two into a picture name and a movie
 * number; `showArmView` then sets the image and plays the movie, if there is one, inside `anime`.
 * The caller keeps the handle it gets and passes it back as `previous`, so that the old movie ends
 * before the new look is set.
 */
import type { DisplayContainer } from '../../../engine/display/displayContainer'
import type { DisplayObject } from '../../../engine/display/displayObject'
import type { Image } from '../../../engine/ui/image'
import { getConfig } from '../../../framework/data/tables'
import type { Disposable } from '../../../framework/runtime/disposable'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { getUserField } from '../../core/player/userField'
import { setImageSource } from '../../core/view/layout'
import { FunKey } from '../../shared/funKey'
import { WEAPON_ID } from '../../shared/growth/kinds'
import { addMovieTo } from '../widgets/movies'

export { getArmMasterLevel } from '../../models/arm/armDataManager'
export { WEAPON_ID as ARM_PROP_ID }

export type ArmView = DisplayObject & { img_arm: Image; anime: DisplayContainer }

/** The first form of the weapon does not move. */
const firstMoving = 2

/** Shows a divine weapon as it looks at a level or in a skin. The handle ends its movie; hand it in with the next call. */
export function showArmView(
  view: ArmView,
  level: number | null = getUserField('arm'),
  skin?: unknown,
  previous?: Disposable | null,
  noMovie = false,
  hideWhenLocked = false,
  fight = false,
): Disposable | null {
  // Leaves before `previous` is disposed, so its handle goes back to the caller still in force.
  if (hideWhenLocked && !FunUnlockManager.i.isOpen(FunKey.arm)) {
    view.visible = false
    return previous ?? null
  }
  previous?.dispose()
  const { picture, movie } = lookOf(level ?? 0, skinId(skin))
  const pose = fight ? '_fight' : ''
  setImageSource(view.img_arm, `item_${picture}${pose}_png`)
  // A look without a movie yields a handle that does nothing, so callers need not tell the cases
  // apart.
  if (noMovie || movie < firstMoving) return { dispose() {} }
  const player = addMovieTo(`weapon_${movie}${pose}_ske_json`, view.anime)
  player.rotation = fight ? 0 : 90
  player.play('1', 0)
  return { dispose: () => player.dispose() }
}

/**
 * Takes a bare number or a record with an `id`; all else, null included, gives 0, which stands for
 * no skin.
 */
function skinId(skin: unknown): number {
  const id = typeof skin === 'object' ? (skin as { id?: unknown } | null)?.id : skin
  return typeof id === 'number' ? id : 0
}

/**
 * A skin wins over the level. Without a table row the picture falls back to sub-icon 1 and the
 * movie to 0, which stays below `firstMoving`.
 */
function lookOf(level: number, skin: number): { picture: string; movie: number } {
  if (skin) return { picture: `skin_${skin}`, movie: skin }
  const form = getConfig<{ icon: number; subIcon: number } | null>(
    'shenbing_json',
    `${WEAPON_ID}.quality.${level}`,
  )
  return { picture: `${WEAPON_ID}_${form?.subIcon ?? 1}`, movie: form?.icon ?? 0 }
}
