import { resources } from '../../../engine/resource/resourceManager'
import { getUserField } from '../../core/player/userField'
import { sectSceneRes } from '../../core/scenes/sectScene'
import { allSects } from '../../shared/world/sects'
import { releaseFeatureRes } from '../memory/resourceRelease'

const GROUP = 'menpai_preview_preload'
let areLoaded = false

/** The homes of all sects: a story is about to show them, and nobody waits for it there. */
export function preloadSectGrounds(): void {
  resources.defineGroup(
    GROUP,
    allSects.flatMap(({ id }) => sectSceneRes(id)),
  )
  areLoaded = true
  // What is missing is loaded when it shows.
  resources.loadGroup(GROUP).catch(() => {})
}

/** Six of them are too much to keep. What shows stays, and so does the player's own home. */
export function freeSectGrounds(): void {
  if (!areLoaded) return
  areLoaded = false
  const own = getUserField('group')
  const others = allSects.filter(({ id }) => id !== own)
  releaseFeatureRes(
    '',
    others.flatMap(({ id }) => sectSceneRes(id)),
  )
}
