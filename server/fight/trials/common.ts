import { EntryRefusal, FightHeadType } from '../../../game/shared/fight'
import { param } from '../../../game/shared/growth/rows/param'
import type { AwardRow } from '../../../game/shared/tables'
import { findOfOwner, type Trial } from '../../../game/shared/trials'
import { Refusal, Status } from '../../refusal'
import type { Player } from '../../world/player'
import { coolDown, coolingOf } from '../coolings'
import { isHuman } from '../fighters'
import type { BossKill, Fighter, Place, SceneScript, Share } from '../place'

/** Who leaves in the middle of a fight may not come back at once, and whom another player has felled still less. */
const COOLING = 15
const AFTER_DEFEAT = Number(param.dailyFbBeKillAddCd!.value)
/** Neighbours who want the same boss. */
const RIVALS = 2
/** They are of all levels near the boss's own. */
const ABOVE = 39

export function trialOf(rows: Record<number, Trial>, cId: number): Trial {
  const row = Object.hasOwn(rows, cId) ? rows[cId] : undefined
  if (!row) throw new Refusal(Status.failed, '没有这个地方')
  return row
}

/** What all trials have in common. */
export function trialPlace({
  id,
  bossId,
  lv,
  lvLimit = lv + ABOVE,
}: Pick<Trial, 'id' | 'bossId' | 'lv' | 'lvLimit'>) {
  return {
    cId: id,
    lv,
    pk: () => 1,
    residents: RIVALS,
    levels: [lv, lvLimit],
    spawns: [{ cId: bossId, kind: FightHeadType.Boss }],
  } satisfies Partial<Place>
}

export function checkLevel({ i }: Player, { lv, lvLimit }: Pick<Trial, 'lv' | 'lvLimit'>): void {
  if (i.mlv < lv) throw new Refusal(EntryRefusal.notYet, '等级不足')
  if (lvLimit && i.lv > lvLimit) throw new Refusal(EntryRefusal.notYet, '等级过高，无法前往')
}

function wait({ player }: Fighter, sceneId: string, until: number): void {
  if (coolingOf(player!, sceneId) < until) coolDown(player!, sceneId, until)
}

export const coolings: SceneScript = {
  left({ place, now }, who, isFleeing) {
    if (isFleeing) wait(who, place.sceneId, now + COOLING)
  },
  fell({ place, now }, dead, by) {
    if (isHuman(dead)) wait(dead, place.sceneId, now + COOLING + (by?.player ? AFTER_DEFEAT : 0))
  },
}

export const isMate = (owner: Fighter | undefined, fighter: Fighter): boolean =>
  fighter === owner || (!!owner?.guild && owner.guild === fighter.guild)

/** Everybody who has helped gets what the row says; the owner and his guild share what he finds besides. */
export function trialShares(
  { scene, owner, hurt }: BossKill,
  trial: Trial,
  price: (to: Fighter) => Share['price'],
): Share[] {
  const found: AwardRow[] = owner ? findOfOwner(trial, scene.random) : []
  return [...hurt.keys()].map((to) => ({
    to,
    awards: trial.awards,
    price: price(to),
    ...(isMate(owner, to) && { extra: found }),
  }))
}
