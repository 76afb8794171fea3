import { FightHeadType, FightType } from '../../game/shared/fight'
import { villager } from '../../game/shared/world/places'
import {
  allSects,
  isInnerLevel,
  type Sect,
  SectPosition,
  sectLevels,
  sectOfLevel,
  sects,
} from '../../game/shared/world/sects'
import { brotherOf, hearOfBrothers } from '../features/sects'
import { hearOfWars } from '../features/sectWar'
import { Refusal, Status } from '../refusal'
import type { Player } from '../world/player'
import { beginChallenge, callAttacker, countBlow, holderOf, winGate } from './attackers'
import { coolDown } from './coolings'
import { newFighter, rowFighter } from './fighters'
import type { Fighter, LevelScene, Place, SceneScript } from './place'

/** Those who stop visitors are as strong as players who look for a sect. */
const GATE_LEVEL = 12
const DEFENDERS = 3
/** Seconds after the last one of them fell. */
const BACK = 60
/** Who leaves the gate in the middle of a fight may not come back at once, to no sect's. */
const COOLING = 15
/** Whoever fell finds the attacker as he has left him. */
const WOUNDED = 120
/** Members of the sect who are there when somebody comes. The others are out in the world. */
const MATES = 2

/** A level of a sect's home, in one area. */
export function sectOf(cId: number, sId: number): Place | undefined {
  const sect = sectOfLevel(cId)
  if (!sect) return undefined
  const sceneId = `main_${cId}`
  const isInner = isInnerLevel(cId)
  return {
    key: `${sId} ${sceneId}`,
    sceneId,
    sId,
    cId,
    type: FightType.group,
    residents: MATES,
    lives: ({ i }) => i.group === sect.id,
    lv: GATE_LEVEL,
    pk: () => (isInner ? 0 : 1),
    reborns: 0,
    rest: WOUNDED,
    spawns: isInner ? people(sect) : [defenders(sect)],
    shares: (kill) => winGate(sect.id, kill),
    script: isInner ? courtyard(sect) : gate(sect),
  }
}

// Before the gate

const defenders = ({ defender: cId }: Sect) => ({
  cId,
  kind: FightHeadType.GroupDefMonster_Npc,
  count: DEFENDERS,
})

const isDefender = ({ type }: Fighter) => type === FightHeadType.GroupDefMonster_Npc

const gate = (sect: Sect): SceneScript => ({
  wake: (scene) => callAttacker(scene, sect.id),
  struck: (scene, blow) => countBlow(scene, sect.id, blow),
  owner: (scene, boss) => holderOf(scene, sect.id, boss),
  chosen(_scene, who, target) {
    if (isDefender(target) && who.group === sect.id) throw new Refusal(Status.failed, '不可攻击本门守山弟子')
    return undefined
  },
  fell(scene, dead) {
    if (isDefender(dead)) scene.after(BACK, 'relieve')
  },
  left(scene, { player }, isFleeing) {
    const until = isFleeing ? scene.now + COOLING : 0
    for (const { id } of allSects) coolDown(player!, `main_${sectLevels(id)[0]}`, until)
  },
  steps: {
    challenge: beginChallenge,
    relieve(scene) {
      for (const one of scene.all()) if (isDefender(one) && !one.hp) scene.revive(one)
    },
  },
})

hearOfWars(({ fights }, sId) => {
  for (const { id } of allSects) callAttacker(fights.open(sectOf(sectLevels(id)[0], sId)!), id)
})

/** On a map near their sect first disciples walk about all day. */
export function patrolOf(missionId: number): Fighter[] {
  const sect = allSects.find(({ id }) => sects[id]!.brotherMap === missionId)
  if (!sect) return []
  const brother = rowFighter(0, FightHeadType.ROLE_PATROL_NPC, sect.people[SectPosition.brother])
  return [Object.assign(brother, { group: sect.id })]
}

// The courtyard

function people({ people }: Sect): Fighter[] {
  return [SectPosition.youngest, SectPosition.master].map((pos) => {
    const { kind, cId } = villager(people[pos])
    return Object.assign(rowFighter(0, kind, cId), { pos })
  })
}

const courtyard = (sect: Sect): SceneScript => ({
  wake: (scene) => seatBrother(scene, sect),
  // He may have dressed anew, or lost his title, while nobody was there.
  came: (scene) => seatBrother(scene, sect),
})

/** The first disciple stands there himself, player or not. */
function seatBrother(scene: LevelScene, { id, people }: Sect): void {
  const brother = brotherOf(scene.world!, scene.place.sId!, id)
  const looks = 'i' in brother ? looksOf(brother) : { cId: people[SectPosition.brother] }
  const seen = JSON.stringify(looks)
  if (scene.state.brother === seen) return
  scene.state.brother = seen
  const former = scene.all().find(({ pos, player }) => !player && pos === SectPosition.brother)
  if (former) scene.remove(former)
  const role = { id: 0, type: FightHeadType.CommonNpc, pos: SectPosition.brother }
  scene.add(newFighter(Object.assign(role, looks), { hp: 1 }))
}

const looksOf = ({ i }: Player) => ({
  uId: i.uId,
  name: i.uNa,
  lv: i.lv,
  sex: i.sex,
  skin: [...i.skin],
  cShow: i.cShow,
  group: i.group,
  fashion: [...i.fashion],
  equipMaster: i.equipMaster,
})

hearOfBrothers(({ fights }, sId, id) => {
  const sect = allSects[id - 1]!
  const scene = fights.find(sectOf(sectLevels(id)[1], sId)!.key)
  if (scene) seatBrother(scene, sect)
})
