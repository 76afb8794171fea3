import {
  GUARDS_TO_BEAT,
  PalaceDeed,
  type PalaceKind,
  PalaceStage,
  type PalaceVisit,
  stageOf,
} from '../../../game/shared/events/palace'
import { EntryRefusal, FightHeadType, FightType } from '../../../game/shared/fight'
import {
  boxAwards,
  captainAwards,
  disguises,
  guardAwards,
  palaceRows,
} from '../../../game/shared/growth/rows/palace'
import { playerName } from '../../../game/shared/names'
import type { Spawn } from '../../../game/shared/world/chapters'
import { earn, goOn, palaceKey } from '../../features/palace'
import { Refusal } from '../../refusal'
import { isResident } from '../../world/areas'
import { give } from '../../world/holdings'
import type { Player } from '../../world/player'
import { refuse } from '../chapters/common'
import { isCommon, isHuman } from '../fighters'
import { type BossKill, type Fighter, type Place, places, type SceneScript, type Share } from '../place'
import { groundOf } from '../trials/events'
import { cartRules } from './cart'
import { gateRules, searchGuard } from './gate'

/** What is special about one stage; `lv` is the strength of those who stand there. */
type Stage = (kind: PalaceKind, lv: number) => Partial<Place>

const rowFor = (kind: PalaceKind, lv: number, stage: PalaceStage) => palaceRows[kind][lv]!.mission[stage - 1]!

function guards(kind: PalaceKind, lv: number, stage: PalaceStage, count: number): Spawn[] {
  return [{ cId: Number(rowFor(kind, lv, stage).monsterId), kind: FightHeadType.Monster, count }]
}

/** His client leaves when the night is over; whoever stays wins nothing more. */
const isOnVisit = (player: Player, kind: PalaceKind): boolean => player[kind].expire > 0

const stages: Record<PalaceStage, Stage> = {
  [PalaceStage.cart]: (kind) => ({ script: cartRules(kind) }),
  [PalaceStage.guards]: (kind, lv) => ({
    spawns: guards(kind, lv, PalaceStage.guards, 6),
    // More of them than are asked for are worth nothing.
    crowd: ({ player }) =>
      isOnVisit(player!, kind) && player![kind].killMs < GUARDS_TO_BEAT
        ? earn(player!, kind, guardAwards(lv))
        : [],
    script: {
      fell(_scene, dead, by) {
        if (!isCommon(dead) || !by || !isHuman(by)) return
        const visit = by.player![kind]
        if (++visit.killMs >= GUARDS_TO_BEAT) goOn(by.player!, kind, PalaceStage.captain)
      },
    },
  }),
  [PalaceStage.captain]: (kind, lv) => ({
    spawns: [{ cId: Number(rowFor(kind, lv, PalaceStage.captain).bossId), kind: FightHeadType.Boss }],
    revive: 60,
    shares: (kill) => captainShares(kill, kind, lv),
  }),
  [PalaceStage.gate]: (kind, lv) => ({
    spawns: guards(kind, lv, PalaceStage.gate, 6),
    crowd: (by, _fallen) => searchGuard(by.player!, kind, lv),
    script: gateRules(kind),
  }),
  [PalaceStage.treasure]: (kind, lv) => ({
    pk: () => 0,
    residents: 0,
    reborns: 0,
    script: {
      action(scene, { player }, id) {
        const visit = player![kind]
        if (id !== PalaceDeed.openBox || !visit.boxKey) refuse('没有钥匙')
        visit.boxKey = 0
        visit.accomplish++
        return { awds: give(player!, earn(player!, kind, boxAwards(lv)), scene.random) }
      },
    },
  }),
}

/** Each visitor wins once from him, however often he comes back to life: what else he does there is for others. */
function captainShares({ hurt }: BossKill, kind: PalaceKind, lv: number): Share[] {
  return [...hurt.keys()].filter(isHuman).map((to) => {
    const player = to.player!
    const isFirst = !player[kind].killBoss++ && isOnVisit(player, kind)
    goOn(player, kind, PalaceStage.gate)
    return { to, awards: isFirst ? earn(player, kind, captainAwards(lv)) : [] }
  })
}

// The places

const [NEIGHBOURS, WEAKER, WEAKEST] = [4, 4, 13]

/** Nobody there hears a true name. Those who live in the game are somebody else each day. */
const guiseOf =
  (kind: PalaceKind) =>
  (player: Player): Partial<Fighter> => {
    const { uId, sex } = player.i
    const { name, buff } = player[kind]
    if (!isResident(player)) return { name, henshin: buff, kill: 0 }
    return { name: playerName(uId * 7, sex), henshin: 1 + (uId % Object.keys(disguises).length), kill: 0 }
  }

/**
 * Whoever has missed the way to the next stage may also come back to the last one. But for the treasure: another key would
 * open another box.
 */
function isOpen({ progress, name }: PalaceVisit, kind: PalaceKind, stage: PalaceStage): boolean {
  if (!progress) return stage === PalaceStage.cart && !!name
  const own = stageOf(kind, progress)
  return stage === own || (stage === own - 1 && own !== PalaceStage.treasure)
}

function palacePlace(player: Player, kind: PalaceKind, cId: number): Place {
  const stage = stageOf(kind, cId)
  if (!stage) refuse('没有这个地方')
  const { sId, lv: own } = player.i
  const ground = groundOf(kind, cId, sId)
  const { lv } = player[kind]
  // Who has not begun his night has no palace yet.
  if (!lv) throw new Refusal(EntryRefusal.notYet, '无法前往此处')
  const place: Place = {
    key: palaceKey(ground.sceneId, player, kind, lv),
    ...ground,
    cId,
    type: FightType.visitCapital,
    lv,
    pk: () => 1,
    reborns: rowFor(kind, lv, stage).alive,
    dead: 10,
    contest: true,
    passing: true,
    residents: NEIGHBOURS,
    levels: [own - WEAKEST, own - WEAKER],
    admits({ [kind]: visit }, now) {
      if (visit.expire <= now || !isOpen(visit, kind, stage))
        throw new Refusal(EntryRefusal.notYet, '无法前往此处')
    },
    guise: guiseOf(kind),
    spawns: [],
    shares: () => [],
    ...stages[stage](kind, lv),
  }
  return { ...place, script: withDisguise(place.script, kind) }
}

function withDisguise(script: SceneScript | undefined, kind: PalaceKind): SceneScript {
  return {
    ...script,
    came(scene, who, again) {
      script?.came?.(scene, who, again)
      if (again) return
      const visit = who.player![kind]
      visit.progress ||= scene.place.cId
      const { atk = 0, def = 0, hp = 0 } = disguises[visit.buff]?.buff ?? {}
      scene.strengthen(who, 'disguise', { atk: atk / 10_000, def: def / 10_000, hp: hp / 10_000 })
      if (visit.boxKey) scene.change(who, { boxKey: visit.boxKey })
    },
  }
}

places.palace = ({ player }, cId) => palacePlace(player, 'palace', cId)
places['cross crossPalace'] = ({ player }, cId) => palacePlace(player, 'crossPalace', cId)
