/*
 * Each of these openers has openFeature load the guide bundle with its texts, then hands over to a
 * class of that bundle. The new player's guide also loads its pictures and takes its starting
 * point from the player's field "guide".
 */
import { FunKey } from '../../shared/funKey'
import { isNewPlayerGuide } from '../player/guideProgress'
import { getUserField } from '../player/userField'
import { type Feature, openFeature } from './bundles'

const guide: Feature<'guide'> = { bundle: 'guide', locale: 'guide' }

export const guideOpeners = {
  /** Goes on with the new player's guide. */
  async openGuide(
    _id = -1,
    buildHome?: (storyEnded?: boolean) => unknown,
    before?: () => void,
  ): Promise<void> {
    const { Guide } = await openFeature({
      ...guide,
      resGroup: 'guide',
      theme: isNewPlayerGuide() ? 'juqing' : undefined,
    })
    // Runs once loading has succeeded, so a failed load leaves undone whatever the caller does
    // here.
    before?.()
    Guide.execute(getUserField('guide'), buildHome)
  },

  /** A function's first guide. */
  async FunGuide(key: FunKey): Promise<void> {
    const { FunGuide } = await openFeature(guide)
    await (key === FunKey.tujian ? FunGuide.qizhen() : FunGuide.show(key))
  },

  async testGuide(id: number): Promise<void> {
    const { Guide } = await openFeature(guide)
    Guide.test(id)
  },
}
