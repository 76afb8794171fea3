import { headIcon } from '../../../game/shared/growth/rows/honours'
import { skillMaster, skillPositions } from '../../../game/shared/growth/rows/skill'
import { writtenRows } from '../../../game/shared/growth/rows/tables'
import { cardMasterDue, cardStep } from '../../../game/shared/growth/steps'
import { parsePrizes } from '../../../game/shared/prizes'
import { Refusal, Status } from '../../refusal'
import { give, owned } from '../../world/holdings'
import type { Player } from '../../world/player'
import { pay, whyNot } from '../../world/steps'
import type { Routes } from '../route'

export const bookRoutes = {
  /** One martial art a level further, or all of them as far as it goes. */
  'cdn.a': ({ player, params }) => {
    if (params.says('pos', 'all')) studyAll(player)
    else study(player, params.within('pos', 1, skillPositions.length))
    return {}
  },

  /** The next tier of their mastery, whose frame takes the place of the former one. */
  'cdn.b': ({ player }) => {
    const { i } = player
    if (!cardMasterDue(i, writtenRows)) throw new Refusal(Status.failed, '武学大师条件未达成')
    const { awards, award } = skillMaster[++i.cardAc]!
    const { groupId } = headIcon[awards]!
    player.showList = player.showList.filter(({ cId }) => headIcon[cId]?.groupId !== groupId)
    player.showList.push({ cId: awards })
    return { awds: give(player, parsePrizes(award)) }
  },
} satisfies Routes

const stepOf = ({ i }: Player, position: number) =>
  cardStep(i.cards[position]!, position, i.group, writtenRows)

function study(player: Player, position: number): void {
  const card = player.i.cards[position]!
  pay(player, stepOf(player, position))
  card.lv++
  card.group = player.i.group || card.group
}

/** The least known first, until cards, levels or the lack of a sect end it. */
function studyAll(player: Player): void {
  const { cards } = player.i
  const open = new Set(skillPositions)
  let steps = 0
  while (open.size) {
    const position = [...open].reduce((a, b) => (cards[b]!.lv < cards[a]!.lv ? b : a))
    const step = stepOf(player, position)
    if (whyNot(player, step) || step!.costs.some(({ propId, num }) => owned(player, propId) < num)) {
      open.delete(position)
      continue
    }
    study(player, position)
    steps++
  }
  if (!steps) throw new Refusal(Status.failed, '暂无可强化的武学')
}
