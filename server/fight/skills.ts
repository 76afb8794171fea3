import { FightType, SkillKind, ULTIMATE_POWER, ultimateCost } from '../../game/shared/fight'
import { token as tokens } from '../../game/shared/growth/rows/token'
import { uniqueDefenseSkill, uniqueSkill } from '../../game/shared/growth/rows/uniqueSkill'
import { type ManualRow, uniqueSkinSkill } from '../../game/shared/growth/rows/uniqueSkinSkill'
import { Refusal, Status } from '../refusal'
import { type Player, playerHas } from '../world/player'
import { aimBlow } from './blows'
import { isAlive } from './fighters'
import type { Blow, Body, Fighter } from './place'
import type { Scene } from './scene'
import { hit } from './step'

declare module '../world/player' {
  interface Player {
    /** Until when the secret manuals rest, wherever the player goes meanwhile. */
    manualRest: number
  }
}
playerHas(() => ({ manualRest: 0 }))

const { JueXue, MiJi, JueXueDef } = SkillKind
const kinds = [JueXue, MiJi, JueXueDef]

/** Whole tokens make ultimates cheaper, whether they are worn or not. */
export function costOf({ tokenList }: Player): number {
  const whole = tokenList.filter(({ du }) => Number(du) > 0)
  return ultimateCost(whole.reduce((saved, { cId }) => saved + (tokens[Number(cId)]?.reply ?? 0), 0))
}

const wornToken = ({ token }: Fighter) => tokens[token?.cId ?? 0]

/** Power comes with every blow, up to what the worn token can hold. */
export function gatherPower(scene: Scene, fighter: Fighter, amount: number): void {
  const { cardSkill, cardSkillOneCon = ULTIMATE_POWER, own } = fighter
  if (!cardSkill?.atk && !cardSkill?.def) return
  const most = cardSkillOneCon * (1 + (wornToken(fighter)?.frequency ?? 0))
  const before = own.power
  own.power = Math.max(before, Math.min(most, before + amount))
  // Whoever can release one now hears it at once, the rest is told now and then.
  if (Math.floor(own.power / cardSkillOneCon) > Math.floor(before / cardSkillOneCon))
    tellPower(scene, fighter)
}

/** Clients see whole points. */
export function tellPower(scene: Scene, fighter: Body): void {
  const v = Math.floor(fighter.own.power)
  if (v === fighter.cardSkillVal) return
  fighter.cardSkillVal = v
  scene.news.power(fighter.id, { id: 0, v })
}

export function fillPower(scene: Scene, fighter: Fighter): void {
  gatherPower(scene, fighter, Number.MAX_SAFE_INTEGER)
}

/** Releases a skill and answers until when it runs. `isBeat`: the fighter strikes back by himself. */
export function release(scene: Scene, fighter: Fighter, kind: SkillKind, isBeat?: 1): number {
  if (!isAlive(fighter)) throw new Refusal(Status.failed, '侠士已倒下')
  // Elsewhere on the maps there are no buttons for it.
  if (scene.place.type === FightType.worldboss && !scene.place.reborns)
    throw new Refusal(Status.failed, '此处无法施展')
  return kind === MiJi ? releaseManual(scene, fighter, isBeat) : releaseUltimate(scene, fighter, kind, isBeat)
}

function releaseUltimate(
  scene: Scene,
  fighter: Body,
  kind: typeof JueXue | typeof JueXueDef,
  isBeat?: 1,
): number {
  const { group = 0, cardSkill, cardSkillOneCon = ULTIMATE_POWER, own } = fighter
  const attacks = kind === JueXue
  const level = (attacks ? cardSkill?.atk : cardSkill?.def) ?? 0
  const row = (attacks ? uniqueSkill : uniqueDefenseSkill)[level]
  if (!row || !group) throw new Refusal(Status.failed, '尚未习得绝学')
  checkFree(scene, fighter, attacks)
  if (own.power < cardSkillOneCon) throw new Refusal(Status.failed, '真气不足')

  const seconds = row[`group${group}`].duration + (wornToken(fighter)?.duration ?? 0)
  const ts = begin(scene, fighter, kind, seconds)
  if (attacks) {
    const { rate, hurtRatio } = uniqueSkill[level]![`group${group}`]
    flurry(scene, fighter, kind, { rate, hurt: hurtRatio, mark: { ultimate: level } })
  } else {
    const { reduceRatio } = uniqueDefenseSkill[level]![`group${group}`]
    scene.strengthen(fighter, 'ultimate', { taken: -reduceRatio }, seconds)
  }
  own.power -= cardSkillOneCon
  fighter.cardSkillVal = Math.floor(own.power)
  scene.news.power(fighter.id, { id: kind, v: fighter.cardSkillVal, ts, ...(isBeat && { isBeat }) })
  return ts
}

function releaseManual(scene: Scene, fighter: Fighter, isBeat?: 1): number {
  const { group = 0, cardEso, skill, player } = fighter
  const row = uniqueSkinSkill[cardEso?.id ?? 0]
  if (!row || !cardEso) throw new Refusal(Status.failed, '尚未佩戴秘籍')
  if (cardEso.du < row.cost) throw new Refusal(Status.failed, '秘籍耐久不足')
  if ((skill?.[MiJi]?.cd ?? 0) > scene.now) throw new Refusal(Status.cooling, '秘籍冷却中')
  checkFree(scene, fighter, attacksBy(row))

  const effect = row[`group${group || 1}`]
  const seconds = effect.duration + (wornToken(fighter)?.duration ?? 0)
  const ts = begin(scene, fighter, MiJi, seconds)
  const cd = scene.now + row.cd
  fighter.skill![MiJi]!.cd = cd
  const { times } = effect
  if (effect.reduce) scene.strengthen(fighter, 'manual', { taken: -effect.reduce / 100 }, seconds)
  else
    flurry(scene, fighter, MiJi, {
      rate: effect.rate ?? 1,
      hurt: (effect.hurt ?? 0) / 100,
      mark: { manual: row.id },
      times,
    })
  cardEso.du -= row.cost
  if (player) player.manualRest = cd
  const held = player?.cardEsos.find(({ id }) => id === row.id)
  if (held) held.durability = cardEso.du
  scene.news.power(fighter.id, { id: MiJi, v: cardEso.du, ts, cd, cId: row.id, ...(isBeat && { isBeat }) })
  return ts
}

const attacksBy = (row: ManualRow | undefined): boolean => row?.label === 1

/** One skill at a time attacks and one protects, and who attacks needs somebody to attack. */
function checkFree(scene: Scene, { skill, cardEso, target }: Fighter, attacks: boolean): void {
  const manual = uniqueSkinSkill[cardEso?.id ?? 0]
  const rivals = kinds.filter((kind) => (kind === MiJi ? attacksBy(manual) : kind === JueXue) === attacks)
  if (rivals.some((kind) => (skill?.[kind]?.ts ?? 0) > scene.now))
    throw new Refusal(Status.failed, '正在施展，无法再次释放')
  if (attacks && !scene.get(target)) throw new Refusal(Status.failed, '请先选择目标')
}

function begin(scene: Scene, fighter: Body, kind: SkillKind, seconds: number): number {
  const ts = scene.now + seconds
  fighter.skill = { ...fighter.skill, [kind]: { ts } }
  return ts
}

interface Flurry {
  /** Blows a second. */
  rate: number
  /** How hard each is beside an ordinary one. */
  hurt: number
  mark: Pick<Blow, 'ultimate' | 'manual'>
  /** At most so many; otherwise as long as it lasts. */
  times?: number
}

/** Blows that come beside the ordinary ones. */
function flurry(
  scene: Scene,
  fighter: Fighter,
  kind: SkillKind,
  { times = Infinity, ...skill }: Flurry,
): void {
  const strike = () => {
    if (!isAlive(fighter) || (fighter.skill?.[kind]?.ts ?? 0) * 1000 < scene.ms) return
    const target = scene.get(fighter.target)
    if (target && isAlive(target))
      hit(scene, [{ ...aimBlow(scene.random, fighter, target, skill.hurt), ...skill.mark }])
    if (times > 1) flurry(scene, fighter, kind, { ...skill, times: times - 1 })
  }
  scene.line.plan(scene.ms + 1000 / skill.rate, fighter.id, `skill ${kind}`, strike)
}

/** Who strikes back may do it with all he has. */
export function strikeBack(scene: Scene, fighter: Fighter): void {
  const { autoSkill = 0, autoDefSkill = 0 } = fighter.player?.i.pvpSets ?? {}
  if (autoSkill) useUltimate(scene, fighter, JueXue)
  if (autoDefSkill) useUltimate(scene, fighter, JueXueDef)
}

/** Goes off by itself as soon as it can. */
export function useUltimate(scene: Scene, fighter: Fighter, kind: SkillKind): void {
  if (fighter.own.power < (fighter.cardSkillOneCon ?? ULTIMATE_POWER)) return
  try {
    release(scene, fighter, kind, 1)
  } catch (error) {
    if (!(error instanceof Refusal)) throw error
  }
}

/** The fallen have no skills. */
export function endSkills(scene: Scene, fighter: Fighter): void {
  for (const kind of kinds) if (fighter.skill?.[kind]) fighter.skill[kind].ts = 0
  for (const kind of kinds) scene.line.drop(fighter.id, `skill ${kind}`)
  for (const cause of ['ultimate', 'manual']) scene.strengthen(fighter, cause)
}
