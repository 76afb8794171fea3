import { getOption } from '../../../../framework/runtime/options'
import { singleton } from '../../../../framework/runtime/singleton'
import { UserInfoService } from '../../../core/player/userInfoService'
import { GuideBit } from '../../../shared/guideBits'
import { endSeries, guideArray, series, startGuide } from '../steps/series'
import { books, strengthen, strengthenAll } from './books'
import { bundle, ruffian } from './city'
import { blade, draw, testStones } from './later'
import { fight, film, naming } from './story'

series.lists = {
  [GuideBit.video]: film,
  [GuideBit.name]: naming,
  [GuideBit.fight2]: fight,
  [GuideBit.collect]: bundle,
  [GuideBit.wuxueGet]: books,
  [GuideBit.wuxueQianghua]: strengthen,
  [GuideBit.wuxueQianghua1]: strengthenAll,
  [GuideBit.fight1]: ruffian,
  [GuideBit.chouka]: draw,
  [GuideBit.armSkin1]: blade,
  [GuideBit.armSkin2]: testStones,
}

/** All that comes before the player has a home. */
const beforeHome = GuideBit.fight2

export const Guide = {
  /** Goes on where the player's record says. `buildHome` is given before there is one, and called once in any case. */
  execute(done: number, buildHome?: (storyEnded?: boolean) => unknown): void {
    if (String(getOption('skipGuide')) === '1') {
      buildHome?.()
      return
    }
    // Its first reading is when it begins to tell of changes.
    void singleton(UserInfoService).info
    series.done = buildHome
    const next = guideArray.find((bit) => !(done & bit))
    if (!next || (buildHome && next > beforeHome)) endSeries()
    else void startGuide(next)
  },

  /** Shows one of them, whatever has been done. */
  test(bit: GuideBit = GuideBit.chouka): void {
    void startGuide(bit)
  },
}
