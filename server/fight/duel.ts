import { FightHeadType, type FightLog, type FightRecord, FightType, SkillKind } from '../../game/shared/fight'
import { copyOf } from '../world/tracked'
import { isAlive, rested } from './fighters'
import { News } from './news'
import type { Fighter, Place } from './place'
import { Scene } from './scene'
import { endSkills, useUltimate } from './skills'
import { play } from './step'
import { aimAt } from './targets'
import { shown } from './view'

/** What happens within this time is shown together. */
const ROUND = 250
/** Nobody watches longer. */
const LONGEST = 120

const ring: Place = {
  key: 'duel',
  sceneId: '',
  type: FightType.arena,
  cId: 0,
  lv: 1,
  reborns: 0,
  dead: 'stays',
  wounded: true,
  spawns: [],
  pk: () => 1,
  shares: () => [],
}

/**
 * A whole fight between two, as a record to be shown: to the end, or for some seconds. What health is left stays in both.
 * The first one has won when the other lies there.
 */
export function duel(first: Fighter, second: Fighter, random: () => number, seconds = LONGEST): FightRecord {
  // In the ring nobody is anybody's player: no feuds, no awards. It has a time of its own, which begins now: whoever comes
  // out of another fight would wait for ever until he may strike again.
  const pair = [first, second].map((fighter) => ({
    ...fighter,
    player: undefined,
    target: 0,
    skill: undefined,
    own: { ...fighter.own, ...rested, isHuman: false, changes: new Map(fighter.own.changes) },
  }))
  const [a, b] = pair as [Fighter, Fighter]
  const scene = new Scene(ring, random, 0)
  scene.bring(a)
  scene.bring(b)
  for (const one of [a, b]) endSkills(scene, one)
  const roles = pair.map((fighter) => copyOf(shown(fighter)))
  aimAt(scene, a, b)
  aimAt(scene, b, a)

  const logs: FightLog[][] = []
  const logsTime: number[] = []
  let trht = 0
  let left = b.hp
  for (let ms = ROUND; ms <= seconds * 1000 && isAlive(a) && isAlive(b); ms += ROUND) {
    play(scene, ms)
    for (const fighter of pair)
      for (const kind of [SkillKind.JueXue, SkillKind.JueXueDef]) useUltimate(scene, fighter, kind)
    const round = scene.news.logs
    scene.news = new News()
    if (!round.length) continue
    for (const log of round) {
      // The last blow takes no more than there was.
      if (log.fId === a.id && log.ht) trht += log.rht = Math.min(log.ht, left)
      if (log.tId === b.id && log.hp !== undefined) left = log.hp
      if (log.fId === b.id) left = (log.ahp ?? log.rhp)?.hp ?? left
    }
    logs.push(round)
    logsTime.push(ms - ROUND)
  }
  Object.assign(first, { hp: a.hp })
  Object.assign(second, { hp: b.hp })
  const isPlayer = ({ type }: { type: FightHeadType }) => type === FightHeadType.Player
  return {
    fightResult: {
      ps: roles.filter(isPlayer),
      ms: roles.filter((role) => !isPlayer(role)),
      logs,
      logsTime,
      trht,
      isWin: isAlive(a) && !isAlive(b),
    },
  }
}
