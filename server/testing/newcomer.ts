import { writtenRows } from '../../game/shared/growth/rows/tables'
import { wearLevel } from '../../game/shared/growth/steps'
import { type Chapter, chapters } from '../../game/shared/world/chapters'
import { monsters } from '../../game/shared/world/monsters'
import { type Quest, quests, TaskType } from '../../game/shared/world/quests'
import { goodsOf } from '../features/shops'
import { isAlive, isBoss, isCommon } from '../fight/fighters'
import { mapOf } from '../fight/maps'
import type { Fighter } from '../fight/place'
import type { Scene } from '../fight/scene'
import { plain } from '../world/tracked'
import type { GrowthTest } from './growth'
import { passTime } from './index'
import { isVisit, visit } from './visits'

/** Seconds of somebody who plays on a screen. */
const TAP = 1.5
const PANEL = 8
const WAY = 5
/** A quest is told before and after, and its reward flies into the bag. */
const QUEST = 25
/** Something is lifted, healed or broken. */
const DEED = 4
const RESULT = 6
const LEVEL_UP = 4
const NEW_FUNCTION = 15
/** On the ground, until he is out. */
const DEAD = 15
const HUNT = 90

/** At these levels functions open, and he has a look at them. */
const openings = [4, 5, 5, 6, 7, 8, 9, 10, 11, 13, 14, 15, 16, 18]
/** From this one on his fighter goes on by himself. */
const AUTO_FROM = 12

const CARD_PRICE = 4
const FIRST_CARD = 101
const MANUAL = 1510403

/**
 * Plays as a sensible newcomer would: follows the quests, grows by whatever is open, and hunts while the next opponent is
 * too strong. All he does are requests; of the world he sees what stands on a screen.
 */
export class Newcomer {
  /** Minutes at which something has made him stronger. */
  readonly steps: { minute: number; gain: number }[] = []
  /** The minute at which each level was reached. */
  readonly levels: Record<number, number> = { 1: 0 }
  deaths = 0
  private seconds = 0
  private seen = 0

  constructor(protected readonly game: GrowthTest) {}

  get minute(): number {
    return this.seconds / 60
  }

  async play(minutes: number): Promise<void> {
    while (this.minute < minutes) {
      await this.grow()
      const quest = quests.find(({ id }) => id === this.record.mainTask.id)
      const isDue = quest && this.record.lv >= (quest.fromLevel ?? 0) && this.dares(quest)
      if (!isDue || !(await this.follow(quest))) await this.hunt()
    }
  }

  protected get record() {
    return plain(this.game.player).i
  }

  /** Time passes, for him and for everybody. */
  protected pass(seconds: number): void {
    passTime(this.game.test, seconds)
    this.seconds += seconds
    const { lv } = this.record
    if (this.levels[lv] !== undefined) return
    this.levels[lv] = this.minute
    this.pass(LEVEL_UP)
  }

  protected dares({ type, bossId }: Quest): boolean {
    return (
      type !== TaskType.RunTime5 || this.record.lv >= monsters[Number(String(bossId).split(',')[0])]!.lv - 2
    )
  }

  /** Answers whether he has done it, and been paid. */
  protected async follow(quest: Quest): Promise<boolean> {
    if (isVisit(quest)) {
      this.pass(2 * PANEL)
      await visit(this.game, quest)
    } else if (!(await this.fightFor(quest))) return false
    this.pass(QUEST)
    const { s } = await this.game.ask('tk.f', { cId: quest.id })
    if (s) throw new Error(`quest ${quest.id} is not paid: ${s}`)
    return true
  }

  protected async fightFor({ id, missionId, type, bossId, value, value1 }: Quest): Promise<boolean> {
    const scene = (await this.enter(missionId)) ?? (await this.openDoor(missionId))
    if (!scene) return false
    // The sword comes out of its stone only while its guardian lies there.
    if (value1 === 'armBaJian' && !(await this.fell(scene))) return false
    const isFight = type === TaskType.RunTime5 || type === TaskType.ClickToFight8
    const wanted = String(bossId).split(',').map(Number)
    while (this.record.mainTask.do < value) {
      const opponent = scene.all().find((one) => wanted.includes(one.cId ?? 0) && isAlive(one))
      if (isFight && !(opponent && (await this.fight(scene, opponent)))) return false
      if (isFight) continue
      this.pass(DEED)
      const { s } = await this.game.ask(value1 === 'yanbing' ? 'ach.c' : 'tk.e', { cId: id })
      if (s) throw new Error(`quest ${id} cannot be done: ${s}`)
    }
    return true
  }

  /** Most doors open when the boss before them has fallen. */
  private async openDoor(missionId: number): Promise<Scene | undefined> {
    const outside = missionId % 100 > 1 ? await this.enter(missionId - 1) : undefined
    return outside && (await this.fell(outside)) ? this.enter(missionId) : undefined
  }

  private async fell(scene: Scene): Promise<boolean> {
    const boss = scene.all().find((one) => isBoss(one) && isAlive(one))
    return !boss || this.fight(scene, boss)
  }

  /** The latest place teaches most, the one before has other things. */
  protected async hunt(): Promise<void> {
    const { lv, mainTask } = this.record
    const open = chapters.filter((chapter) => {
      const [first] = quests.filter(({ missionId }) => Math.floor(missionId / 100) === chapter.g)
      return chapter.lv <= lv + 2 && first!.id <= mainTask.id
    })
    await this.huntIn(open.at(Math.random() < 0.7 ? -1 : -2) ?? open[0]!, (one) => this.isWorthwhile(one))
  }

  protected async huntIn(ground: Chapter, isWorthwhile: (one: Fighter) => boolean): Promise<void> {
    const scene = await this.enter(ground.levels[0]!.id)
    const end = this.seconds + HUNT
    while (scene && this.seconds < end) {
      const opponent = scene.all().find(isWorthwhile)
      if (!opponent) this.pass(TAP)
      else if (!(await this.fight(scene, opponent))) return
    }
  }

  /** A boss takes stamina, and is back only after minutes. */
  private isWorthwhile(one: Fighter): boolean {
    const { lv, phyInfo } = this.record
    if (!isAlive(one) || one.belongId) return false
    return isCommon(one) || (isBoss(one) && lv > monsters[one.cId!]!.lv && phyInfo.phy >= 10)
  }

  protected async enter(missionId: number): Promise<Scene | undefined> {
    const { fights } = this.game.test.server.host
    const { uId, sId } = this.game.player.i
    if (fights.where(uId) !== `main_${missionId}`) this.pass(WAY)
    const { s } = await this.game.ask('m.a', { cId: missionId })
    if (s) this.pass(WAY)
    return s ? undefined : fights.find(mapOf(missionId, sId).key)
  }

  /** Answers whether he has won. */
  protected async fight(scene: Scene, opponent: Fighter): Promise<boolean> {
    const me = scene.get(this.game.player.i.uId)
    this.pass(this.record.lv < AUTO_FROM ? TAP : 0.25)
    const { s } = await this.game.ask('m.d', { cId: scene.place.cId, id: opponent.id })
    if (s || !me) return false
    while (me.target === opponent.id) this.pass(0.25)
    if (!isAlive(me)) {
      this.deaths++
      this.pass(DEAD)
      return false
    }
    if (isBoss(opponent)) this.pass(RESULT)
    return true
  }

  /** Takes every step that is open and that he can pay. */
  protected async grow(): Promise<void> {
    const { lv } = this.record
    const open = openings.filter((level) => level <= lv).length
    this.pass(NEW_FUNCTION * (open - this.seen))
    this.seen = open
    if (lv >= 4) await this.step('e.a', { cId: 0 })
    if (lv >= 5) await this.buyCards()
    await this.step('cdn.a', { pos: 'all' })
    await this.step('cdn.b')
    if (lv >= 7) await this.smelt()
    while (lv >= 7 && (await this.step('e.d', { pos: this.weakestPosition() })));
    while (lv >= 10 && (await this.step('u.v')));
    if (lv >= 11 && this.game.owned(MANUAL)) {
      await this.step('cde.a', { cId: MANUAL })
      await this.step('cde.b', { cId: MANUAL })
    }
  }

  /** Answers whether it was possible. What changes nothing takes no time either. */
  protected async step(route: string, params: object = {}): Promise<boolean> {
    const before = this.record.fp
    const { s } = await this.game.ask(route, params)
    const gain = this.record.fp - before
    if (!s && gain) {
      this.pass(route === 'e.d' ? TAP : PANEL)
      this.steps.push({ minute: this.minute, gain })
    }
    return !s
  }

  /** As many for each art. What one shop has no longer the other one has. */
  private async buyCards(): Promise<void> {
    const arts = Object.keys(this.record.cards)
    for (const type of ['normal', 'boss']) {
      const { dl = 0 } = goodsOf(this.game.player, type).find(({ id }) => id === FIRST_CARD) ?? {}
      const num = Math.min(dl, Math.floor(this.record.bc / CARD_PRICE / arts.length))
      if (!num) continue
      this.pass(PANEL)
      for (const at of arts.keys()) await this.game.ask('shop.me', { type, id: FIRST_CARD + at, num })
    }
  }

  /** What could be worn and is not, now that the best is. */
  private async smelt(): Promise<void> {
    const { i, equipList } = plain(this.game.player)
    const worn = new Set(Object.values(i.equip).map(({ cId }) => cId))
    const outgrown = equipList.filter(
      (piece) => !worn.has(piece.cId) && wearLevel(piece, writtenRows) <= i.mlv,
    )
    if (outgrown.length) await this.game.ask('e.b', { cIds: outgrown.map(({ cId }) => cId) })
  }

  protected weakestPosition(): number {
    const slots = Object.entries(this.record.equip)
    return Number(slots.reduce((a, b) => (b[1].lv < a[1].lv ? b : a))[0])
  }
}
