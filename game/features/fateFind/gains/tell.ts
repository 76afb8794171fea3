/*
 * Plays the gains of a journey to the player one box after another. A story, if there is one, is
 * waited for until it closes; then the first gain decides between the plain reward panel and the
 * way through a newcomer's view to the result box. The result step also stands alone, for gains
 * that are told without a journey.
 */
import { tr } from '../../../../framework/data/locale'
import { getConfig } from '../../../../framework/data/tables'
import { closed } from '../../../ui/growth/closed'
import type { FlyEntry } from '../../../ui/items/flyLine'
import { FlyPropItem } from '../../../ui/items/flyPropItem'
import { partnerWords } from '../../../ui/people/partnerPlate'
import { CommonRewardPanel } from '../../../ui/rewards/commonRewardPanel'
import { UIOpen } from '../../../ui/views/uiOpen'
import { FateFindNpcView } from '../meeting/fateFindNpcView'
import { FateFindEventBox, storyOf } from './fateFindEventBox'
import { FateFindResultBox } from './fateFindResultBox'
import { isNewcomer, type TravelGain } from './gains'

/** The story of a journey, then what it brought; somebody new shows herself in between. */
export async function tellJourney(gains: TravelGain[]): Promise<void> {
  // The list must hold at least one gain and be in the order of asTold: a thing in first place
  // then means that there are no people behind it.
  const [first] = gains
  const story = first && storyOf(first)
  if (story) await closed(FateFindEventBox.show(story, first))
  if (first?.propId) {
    CommonRewardPanel.show(gains.map(({ propId, num }) => ({ propId: propId!, num: num! })))
    return
  }
  if (first?.num === undefined) await closed(UIOpen.openBox(new FateFindNpcView(first!.npc!)))
  tellResult(gains)
}

export function tellResult(gains: TravelGain[]): void {
  FateFindResultBox.show(gains)
  const news = gains.flatMap(newsOf)
  if (news.length) FlyPropItem.show(news)
}

function newsOf(gain: TravelGain): FlyEntry[] {
  const { propId, npc, num } = gain
  if (propId) return [{ propId, num }]
  if (!isNewcomer(gain)) return []
  const words = partnerWords(getConfig('npc_json', npc!)!)
  return [{ colorText: tr('main@fateFindGet', words) }, { colorText: tr('main@fateShipUP2', words) }]
}
