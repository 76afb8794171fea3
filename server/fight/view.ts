import {
  FightHeadType,
  type FightLogPush,
  FightPushType,
  type FightRole,
  type FightSnapshot,
  SkillKind,
} from '../../game/shared/fight'
import { cardId } from '../../game/shared/growth/ids'
import { skill } from '../../game/shared/growth/rows/skill'
import type { Player } from '../world/player'
import { copyOf } from '../world/tracked'
import { isCommon } from './fighters'
import { News } from './news'
import type { Fighter } from './place'
import type { Scene } from './scene'
import { costOf } from './skills'
import { attackersOf, openToAttack } from './targets'

/** Clients forget who attacks them when they hear of no blow for so long. */
const FORGOTTEN = 3000

/** A player as others see him in a fight. */
export function roleOf(player: Player): FightRole & { id: number } {
  const { i, armSkins, fashions, cardEsos } = player
  // A copy: what changes of the player later is news.
  return copyOf({
    id: i.uId,
    uId: i.uId,
    type: FightHeadType.Player,
    name: i.uNa,
    lv: i.lv,
    sex: i.sex,
    skin: i.skin,
    cShow: i.cShow,
    group: i.group,
    pos: i.pos,
    kill: i.kill,
    fp: i.fp,
    guild: i.guildId,
    arm: i.arm,
    fashion: i.fashion,
    token: i.token,
    // The background of the health bar; there is none for 0.
    equipMaster: Math.max(1, i.equipMaster),
    armSkin: { id: i.armSkin, du: armSkins.find(({ id }) => id === i.armSkin)?.du ?? 0 },
    fdu: fashions.find(({ cId }) => cId === i.fashion[2])?.durability ?? 0,
    cardEso: { id: i.cardEso, du: cardEsos.find(({ id }) => id === i.cardEso)?.durability ?? 0 },
    eCards: cardsOf(player),
    cardSkill: i.cardSkill,
    cardSkillVal: i.cardSkVal,
    cardSkillOneCon: costOf(player),
    skill: { [SkillKind.MiJi]: { cd: player.manualRest } },
    belongId: 0,
    bountyTs: i.bounty.expire,
    hideTs: player.hideTs,
  })
}

/** The martial arts he masters, as the cards they are learnt from: fighters shout their names. */
function cardsOf({ i }: Player): number[] {
  return Object.entries(i.cards).flatMap(([pos, { group = 0, lv }]) =>
    lv ? [cardId(group, Number(pos), skill[pos]![lv - 1]!.quality)] : [],
  )
}

/** What clients are shown of a fighter. */
export function shown({ player, own, ...role }: Fighter): FightRole {
  // The fallen of the crowd stand there again before anybody could miss them.
  if (isCommon(role) && !role.hp && !role.belongId) role.hp = role.maxHp
  return role
}

/** The whole scene, for a player who comes or comes back: it must tell all that pushes told the others. */
export function snapshotFor(scene: Scene, who: Fighter): FightSnapshot {
  const { place, timerEnd } = scene
  const isPlayer = ({ type }: Fighter) => type === FightHeadType.Player
  const all = scene.all()
  const open = openToAttack(scene)
  who.own.told = { attackers: '', at: scene.ms }
  return {
    ps: all.filter(isPlayer).map((one) => roleIn(scene, one)),
    ms: all.filter((one) => !isPlayer(one)).map(shown),
    scene: place.sceneId,
    inspire: who.own.inspire,
    buyRevive: who.own.reborns,
    ...(who.own.outAt && { rebornTime: Math.floor(who.own.outAt / 1000) }),
    ...(timerEnd && { timer: timerEnd }),
    ...(place.pk() === 2 && { allAtkIds: open.length ? open.map(String) : ['0'] }),
    groupTop: who.groupTop,
    ...place.script?.extra?.(scene, who),
  }
}

/** Where players of several servers meet, heads show the server in place of the level. */
export function roleIn({ place }: Scene, fighter: Fighter): FightRole {
  const role = shown(fighter)
  return place.cross ? { ...role, sId: fighter.player?.i.sId } : role
}

type Push = (uId: number, type: string, data: object) => void

/** These carry what the scene's script adds for each player. */
const extended: readonly string[] = [FightPushType.role, FightPushType.logs, FightPushType.monster]
/** A plain list, and a map of fighters: both go without the scene's name. */
const bare: readonly string[] = [FightPushType.dropped, FightPushType.anger]

/** Tells everybody in the scene what happened since the last time. */
export function tell(scene: Scene, push: Push): void {
  const { news, place } = scene
  if (news.isEmpty) return
  scene.news = new News()
  const pieces = news.inOrder()
  const open = openToAttack(scene).join() || '0'
  const newlyOpen = place.pk() === 2 && open !== scene.open && news.logs.length ? open : undefined
  if (newlyOpen) scene.open = newlyOpen
  for (const who of scene.humans()) {
    const extra = place.script?.extra?.(scene, who)
    for (const { type, data, to, except } of pieces) {
      if ((to && to !== who) || except === who) continue
      const body = type === FightPushType.logs ? blowsFor(scene, who, news, newlyOpen) : data
      const full = bare.includes(type) ? body : { sceneId: place.sceneId, ...body }
      if (type === FightPushType.over && who.own.lostAt !== undefined) (who.own.missed ??= []).push(data)
      push(who.player!.i.uId, type, extra && extended.includes(type) ? { ...full, ...extra } : full)
    }
  }
}

function blowsFor(scene: Scene, who: Fighter, news: News, allAtkIds?: string): FightLogPush {
  const attackers = attackersOf(scene, who).join()
  const { told } = who.own
  const known = attackers === told.attackers && (!attackers || scene.ms - told.at < FORGOTTEN)
  who.own.told = { attackers, at: scene.ms }
  const marks = known ? { ua: 1 as const } : attackers ? { atkIds: attackers } : {}
  return { logs: news.logsFor(who), ...marks, ...(allAtkIds && { allAtkIds }) }
}
