/*
 * Turns a boss event of a tomb into a fight and settles it, for a tomb of one server as well as
 * one shared by several areas. The event keeps the boss's health between fights: it is copied into
 * the scene on waking and back when somebody leaves. Entry is refused once the event's status is
 * no longer open. When the boss falls, the event is finished before the shares are made.
 */
import { EntryRefusal, FightType } from '../../../game/shared/fight'
import { tombGem, tombRows } from '../../../game/shared/growth/rows/tomb'
import { PropId } from '../../../game/shared/propIds'
import { TombFind, type TombForm, TombStatus } from '../../../game/shared/tomb'
import { finish, gainOf, tombAreas, tombEvent } from '../../features/tombs'
import { Refusal } from '../../refusal'
import type { Call } from '../../routes/route'
import { findRunning } from '../../world/activities'
import { bossOf, join } from '../chapters/common'
import { type BossKill, type Place, places, type Share } from '../place'
import { checkLevel, coolings, isMate, trialPlace } from './common'

places.tomb = (call, id) => tombPlace(call, 'tomb', id)
places['cross crossTomb'] = (call, id) => tombPlace(call, 'crossTomb', id)

/** Where somebody of the tomb was found. He keeps his wounds, and once he has fallen nobody comes back. */
export function tombPlace(
  { world, player }: Pick<Call, 'world' | 'player'>,
  form: TombForm,
  id: number,
): Place {
  const event = tombEvent(world, player, form, id)
  const row = tombRows[event.cId]!
  if (event.type !== TombFind.boss) throw new Refusal(EntryRefusal.notYet, '这里没有首领')
  const { guildId, sId } = player.i
  const areas = tombAreas(form, sId)
  const isCross = form === 'crossTomb'
  // Both the event and its row go into the name: event 5 with row 3 gives tomb_5_3, or
  // crossTomb_5:3_1 where the first of the areas is 1.
  const sceneId = isCross ? `${form}_${id}:${row.id}_${areas[0]}` : `${form}_${id}_${row.id}`
  // The residents are taken out because the two forms set them differently: a shared tomb keeps
  // them, while on one server a player without a guild gets 0.
  const { residents, ...place } = trialPlace({ ...row, bossId: row.bossId! })
  return {
    ...place,
    key: `${areas[0]} ${sceneId}`,
    sceneId,
    cId: id,
    ...(isCross
      ? { cross: true, group: areas[0], areas, residents }
      : { sId, residents: guildId ? residents : 0, lives: ({ i }) => i.guildId === guildId }),
    type: FightType.tombBoss,
    reborns: row.alive!,
    inspire: 1,
    wounded: true,
    passing: true,
    admits(player) {
      if (!findRunning(world, form)) throw new Refusal(EntryRefusal.notYet, '活动未开启')
      // The status is read from the event at each attempt, so a place built earlier also refuses
      // once it has changed.
      if (event.status !== TombStatus.open) throw new Refusal(EntryRefusal.notYet, '首领已被击败')
      checkLevel(player, row)
    },
    shares(kill) {
      finish(world, event, kill.owner?.player)
      return tombShares(kill, event.cId)
    },
    script: join(coolings, {
      wake(scene) {
        const boss = bossOf(scene)
        if (boss) scene.change(boss, { hp: event.hp })
      },
      left(scene) {
        const boss = bossOf(scene)
        // Each leaving saves the health, so the next scene to wake begins with it. If the boss is
        // not found, the event stays as it is.
        if (boss && event.hp !== boss.hp) event.hp = boss.hp
      },
    }),
  }
}

/** Who has the stamina gets what the row says; the owner and his guild find a gem besides. */
function tombShares({ scene, owner, hurt }: BossKill, cId: number): Share[] {
  const row = tombRows[cId]!
  const price = { propId: PropId.tili, num: row.costSpirit! }
  // Drawn once for the kill, so the owner and his mates all get the same gem; a kill without an
  // owner draws none.
  const extra = owner ? [tombGem(row, scene.random)] : []
  const won: Share['won'] = (player) => {
    player.tombGains += gainOf(row)
  }
  return [...hurt.keys()].map((to) => ({
    to,
    awards: row.awards,
    price,
    won,
    ...(isMate(owner, to) && { extra }),
  }))
}
