import { FunKey } from '../const/funKey'
import { isNewPlayerGuide } from '../player/guideProgress'
import { getUserField } from '../player/userField'
import { openFeature } from './bundles'

const guide = { bundle: 'guide', locale: 'guide' }

export const guideOpeners = {
  /** Goes on with the new player's guide. */
  async openGuide(_id = -1, arg?: unknown, before?: () => void): Promise<void> {
    const { Guide } = await openFeature({
      ...guide,
      resGroup: 'guide',
      theme: isNewPlayerGuide() ? 'juqing' : undefined,
    })
    before?.()
    Guide.execute(getUserField('guide'), arg)
  },

  /** A function's first guide. */
  async FunGuide(key: FunKey): Promise<void> {
    const { FunGuide } = await openFeature(guide)
    if (key === FunKey.tujian) FunGuide.qizhen()
    else FunGuide.show(key)
  },

  async testGuide(id: number): Promise<void> {
    const { Guide } = await openFeature(guide)
    Guide.test(id)
  },
}
