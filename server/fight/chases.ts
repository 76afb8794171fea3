import { EntryRefusal, FightPushType } from '../../game/shared/fight'
import { PropId } from '../../game/shared/propIds'
import { Refusal, Status } from '../refusal'
import { count } from '../world/counters'
import { owned, take } from '../world/holdings'
import type { Player } from '../world/player'
import { isAlive } from './fighters'
import type { Body, Fighter } from './place'
import type { Scene } from './scene'
import { aimAt } from './targets'

/** One player goes after another, wherever that one is. */
export interface Chase {
  fUid: number
  /** 1 revenge, 2 arrest. */
  btype: 1 | 2
}

/** So long the chased one cannot leave; whoever goes after him is told so. */
const HELD = 30

export function checkChase(scene: Scene, player: Player, { fUid }: Chase): void {
  const target = scene.get(fUid)
  if (!target?.player || !isAlive(target)) throw new Refusal(EntryRefusal.noTarget, '对方已离开')
  if (scene.place.pk() !== 1 || scene.place.contest) throw new Refusal(EntryRefusal.noTarget, '此处无法追杀')
  if (!owned(player, PropId.zhuibuLing)) throw new Refusal(Status.itemLack, '物品数量不足')
}

/** Everybody sees who is wanted, and he himself by whom. */
export function beginChase(scene: Scene, fighter: Fighter, { fUid, btype }: Chase): void {
  take(fighter.player!, PropId.zhuibuLing, 1)
  count(fighter.player!, 'revenge')
  const target: Body = scene.get(fUid)!
  const expire = scene.now + HELD
  const bounty = { expire, map: scene.place.sceneId, name: fighter.name ?? '', btype }
  target.player!.i.bounty = bounty
  target.bountyTs = expire
  scene.news.add(FightPushType.bounty, { fUid, ...bounty })
  aimAt(scene, fighter, target)
}
