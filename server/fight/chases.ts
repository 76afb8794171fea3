import { ChaseKind, EntryRefusal, FightPushType } from '../../game/shared/fight'
import { isRedName } from '../../game/shared/killTitles'
import { PropId } from '../../game/shared/propIds'
import { feudWith } from '../features/feuds'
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
  btype: ChaseKind
}

/** So long the chased one cannot leave; whoever goes after him is told so. */
const HELD = 30

/** The same chase goes on when its request comes again, or the hunter does. */
const isAfter = ({ now }: Scene, uId: number, { own, bountyTs = 0 }: Fighter): boolean =>
  own.hunter?.id === uId && bountyTs > now

/** `comes`: who is not there yet, but would be for this. */
export function checkChase(scene: Scene, player: Player, { fUid, btype }: Chase, comes?: Player): void {
  const target = scene.get(fUid)
  const chased = target ? isAlive(target) && target.player : comes
  if (!chased) throw new Refusal(EntryRefusal.noTarget, '对方已离开')
  if (scene.place.pk() !== 1 || scene.place.contest) throw new Refusal(EntryRefusal.noTarget, '此处无法追杀')
  if (target && isAfter(scene, player.i.uId, target)) return
  if (btype === ChaseKind.arrest && !isRedName(chased.i.kill))
    throw new Refusal(Status.failed, '对方并非恶人')
  if (btype === ChaseKind.revenge && !feudWith(player, fUid, scene.now)?.attempts)
    throw new Refusal(Status.failed, '可复仇次数不足')
  if (!owned(player, PropId.zhuibuLing)) throw new Refusal(Status.itemLack, '物品数量不足')
}

/** Everybody sees who is wanted, and he himself by whom. */
export function beginChase(scene: Scene, fighter: Fighter, { fUid, btype }: Chase): void {
  const player = fighter.player!
  const target: Body = scene.get(fUid)!
  if (isAfter(scene, fighter.id, target)) {
    aimAt(scene, fighter, target)
    return
  }
  take(player, PropId.zhuibuLing, 1)
  count(player, 'revenge')
  if (btype === ChaseKind.revenge) feudWith(player, fUid, scene.now)!.attempts--
  target.own.hunter = { id: fighter.id, kind: btype }
  const expire = scene.now + HELD
  const bounty = { expire, map: scene.place.sceneId, name: fighter.name ?? '', btype }
  target.player!.i.bounty = bounty
  target.bountyTs = expire
  scene.news.add(FightPushType.bounty, { fUid, ...bounty })
  aimAt(scene, fighter, target)
}
