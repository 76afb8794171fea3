import { cardId } from '../../game/shared/growth/ids'
import { skillPositions } from '../../game/shared/growth/rows/skill'
import { writtenRows } from '../../game/shared/growth/rows/tables'
import { cardStep } from '../../game/shared/growth/steps'
import { everyGuide, GuideBit } from '../../game/shared/guideBits'
import type { AwardRow } from '../../game/shared/tables'
import { badParam } from '../refusal'
import { give, owned } from '../world/holdings'
import type { Player } from '../world/player'
import { whyNot } from '../world/steps'

/** The first martial arts, one of which can be strengthened at once. */
const firstBooks: AwardRow[] = skillPositions.map((position) => ({
  propId: cardId(0, position, 1),
  num: position === 1 ? 2 : 1,
}))

/** What only the client knows to be done, by the guide's place, and what that gives. */
const told: Record<number, AwardRow[] | undefined> = { 0: [], 2: [], 3: [], 4: firstBooks }

/** Answers what a guide gives also when it is told again: the client goes on behind the box that shows it. */
export function reportGuide(player: Player, step: number): AwardRow[] {
  const awards = told[step]
  if (!awards) throw badParam('step')
  finish(player, 1 << step)
  return awards
}

function finish(player: Player, bit: GuideBit): void {
  const { i } = player
  if (i.guide & bit) return
  i.guide |= bit
  if (bit === GuideBit.wuxueGet) give(player, firstBooks)
}

const { wuxueQianghua, wuxueQianghua1, armSkin1, armSkin2 } = GuideBit
/** Up to the first fight of one's own. */
const firstSteps = Object.values(GuideBit).filter((bit) => typeof bit === 'number' && bit <= GuideBit.fight1)

/** A guide is over when its matter is done, by whatever way: nobody has to be led to what he knows. */
export function markGuide(player: Player): void {
  const { i } = player
  if (i.guide === everyGuide) return
  const isLearnt = skillPositions.some((position) => i.cards[position]!.lv > 1)
  if (isLearnt) finish(player, wuxueQianghua)
  if (isLearnt && !skillPositions.some((position) => canStudy(player, position)))
    finish(player, wuxueQianghua1)
  if (i.mainTask.id > 1) for (const bit of firstSteps) finish(player, bit as GuideBit)
  if (player.counts.chouka) finish(player, GuideBit.chouka)
  if (i.mainTask.id > 12) finish(player, armSkin2)
  if (i.armSkin || i.guide & armSkin2) finish(player, armSkin1)
}

function canStudy(player: Player, position: number): boolean {
  const { cards, group } = player.i
  const step = cardStep(cards[position]!, position, group, writtenRows)
  return !whyNot(player, step) && step!.costs.every(({ propId, num }) => owned(player, propId) >= num)
}
