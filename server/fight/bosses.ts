import { FightPushType } from '../../game/shared/fight'
import type { AwardRow } from '../../game/shared/tables'
import { Agenda } from '../world/agenda'
import { playersOf } from '../world/areas'
import { give, owned, take } from '../world/holdings'
import type { Player } from '../world/player'
import { isAlive, isBoss, isCommon, isHuman, isSeat } from './fighters'
import type { Body, Fighter, Share } from './place'
import { countFall } from './quests'
import { countDeed } from './rewards'
import type { Scene } from './scene'
import { hit } from './step'
import { aimAt } from './targets'

/** Less of the damage than this is worth nothing. */
const LEAST_SHARE = 0.01
/** Every so often a boss strikes at all who fight him, each a little less hard. */
const SWEEP = 12_000
const SWEEP_FACTOR = 0.6
/** Players who asked for it hear of a boss so many seconds before he is back. */
const AHEAD = 12

declare module '../world/agenda' {
  interface Due {
    /** Without areas, players of all of them may wait for him. */
    bossSoon: {
      sId?: number
      areas?: readonly number[]
      type: string
      bId: number
      cId: number
      nextTime: number
    }
  }
}

/** To whom a boss belongs now: who killed his owner, else who hurt him most of those who still stand. */
export function ownerOf(scene: Scene, boss: Fighter, by?: Fighter | null): Fighter | undefined {
  const ruled = scene.place.script?.owner?.(scene, boss)
  if (ruled !== undefined) return scene.get(ruled)
  if (by?.player && isAlive(by)) return by
  const { hurt } = boss.own
  const attackers = scene.players().filter(({ id, target }) => hurt.has(id) && target === boss.id)
  return attackers.sort((a, b) => hurt.get(b.id)! - hurt.get(a.id)!)[0]
}

export function setOwner(scene: Scene, boss: Fighter, owner: Fighter | undefined): void {
  aimAt(scene, boss, owner ?? null)
  if (!owner) endSweep(scene, boss)
  else if (!scene.line.has(boss.id, 'sweep')) planSweep(scene, boss)
}

function planSweep(scene: Scene, boss: Fighter): void {
  const seconds = scene.place.script?.sweep
  if (seconds) scene.change(boss, { nextAoeTime: scene.now + seconds })
  scene.line.plan(scene.ms + (seconds ? seconds * 1000 : SWEEP), boss.id, 'sweep', () => sweep(scene, boss))
}

function endSweep(scene: Scene, boss: Fighter): void {
  scene.line.drop(boss.id, 'sweep')
  if (boss.nextAoeTime) scene.change(boss, { nextAoeTime: 0 })
}

function sweep(scene: Scene, boss: Fighter): void {
  if (!isAlive(boss) || !boss.target) return
  const attackers = scene.players().filter(({ target }) => target === boss.id)
  planSweep(scene, boss)
  const blows = attackers.map((one) => scene.aim(boss, one, SWEEP_FACTOR))
  if (scene.place.script?.sweep) scene.wave(blows)
  else hit(scene, blows)
}

/** Shares are paid, and everybody hears when he is back. */
export function bossFell(scene: Scene, boss: Fighter): void {
  const { place } = scene
  // The first blow may have been the last one, before he turned on anybody; and the last may have changed who is the best.
  const owner = (place.script?.owner ? undefined : scene.get(boss.target)) ?? ownerOf(scene, boss)
  const total = [...boss.own.hurt.values()].reduce((sum, each) => sum + each, 0) || 1
  const present = [...boss.own.hurt].flatMap(([id, taken]) => {
    const fighter = scene.get(id)
    return fighter ? [[fighter, taken / total] as const] : []
  })
  const hurt = new Map(present)
  const worthy = new Map(present.filter(([, share]) => share >= LEAST_SHARE))
  const shares = place.shares({ scene, boss, owner, hurt: worthy })
  const results = [...hurt.keys()].filter(isHuman).map((fighter) => {
    const share = shares.find(({ to }) => to === fighter)
    if (!share) return { fighter }
    countFall(scene, fighter, boss)
    countDeed(scene, fighter.player!, boss)
    return { fighter, paid: pay(scene, fighter, share) }
  })
  // Everybody sees what the owner has won, as it came to him; who shares it, as it came to himself.
  const ofOwner = results.find(({ fighter }) => fighter === owner)?.paid?.extra
  const ownerAwds = ofOwner ?? shares.find(({ to }) => to === owner)?.extra ?? []
  for (const { fighter, paid } of results) {
    const result = paid && { ...paid.result, ownerAwds: paid.extra?.length ? paid.extra : ownerAwds }
    scene.over(fighter, { id: boss.id, owner: owner?.id ?? 0, ...result })
  }
  forget(scene, boss)
  if (place.revive) planReturn(scene, boss, scene.now + place.revive)
}

function pay({ random }: Scene, { player }: Fighter, { awards, extra = [], chest = [], price, won }: Share) {
  const isPaid = typeof price === 'function' ? price(player!) : !price || takePrice(player!, price)
  if (!isPaid) return { result: { awds: [], phyFail: 1 } }
  won?.(player!, awards)
  const phy = typeof price === 'object' ? price.num : 0
  const result = { awds: give(player!, awards, random), phy }
  const boxAwds = give(player!, chest, random)
  return {
    result: boxAwds.length ? { ...result, boxAwds } : result,
    extra: give(player!, extra, random),
  }
}

/** False: he has too little, and keeps it. */
function takePrice(player: Player, { propId, num }: AwardRow): boolean {
  if (owned(player, propId) < num) return false
  take(player, propId, num)
  return true
}

/** Who hurt him is known until he is back: rankings tell it. */
function forget(scene: Scene, boss: Body): void {
  boss.target = 0
  endSweep(scene, boss)
  // Courage that was bought was meant for this boss.
  for (const fighter of scene.all()) {
    if (!fighter.own.inspire) continue
    fighter.own.inspire = 0
    scene.strengthen(fighter, 'inspire')
  }
}

function planReturn(scene: Scene, boss: Body, nextTime: number): void {
  boss.nextTime = nextTime
  scene.news.add(FightPushType.monster, { id: boss.id, nextTime, target: 0 })
  scene.line.plan(nextTime * 1000, boss.id, 'return', () => comeBack(scene, boss))
  const { reminds, sId, areas, cId } = scene.place
  const bId = reminds?.bId ?? boss.cId
  if (reminds && bId)
    scene.world?.agenda.at(nextTime - AHEAD, 'bossSoon', {
      sId,
      areas,
      type: reminds.type,
      bId,
      cId,
      nextTime,
    })
}

/** The boss is back, and all who fell beside him. */
function comeBack(scene: Scene, boss: Fighter): void {
  scene.revive(boss)
  for (const fighter of scene.all()) {
    const isBeside = !fighter.player && !isBoss(fighter) && !isCommon(fighter) && !isSeat(fighter)
    if (isBeside && !isAlive(fighter)) scene.revive(fighter)
  }
  scene.place.script?.wake?.(scene, boss)
}

/** These two take turns, and players wait for both under one number. */
const oneOfTwo: Record<number, number> = { 289: 290 }

Agenda.on('bossSoon', ({ sId, areas = sId ? [sId] : [], type, ...boss }, { world, push }) => {
  const id = String(oneOfTwo[boss.bId] ?? boss.bId)
  const players = areas.length ? areas.flatMap((area) => playersOf(world, area)) : world.players.values()
  for (const { i, reminders } of players)
    if (reminders[type]?.includes(id)) push(i.uId, FightPushType.bossSoon, { type, ...boss })
})
