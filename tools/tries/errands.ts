import type { Page } from 'playwright'
import { type Badge, leave, look, nextFrames, type Seen } from './builtPage'

const MOST_TAPS = 1500
/** So often a day a badge may lead to something, and a button be of use. */
const MOST_VISITS = 6
const MOST_OFFERS = 40
const MOST_DEAD_ENDS = 2
/** Looks in a row that found nothing to go on with, each a step further along the map; after these the day is over. */
const MOST_IDLE = 5
/** Looks in a row that show the same, after which nothing more is to come; scenes take longer than boxes. */
const CALM = { box: 2, scene: 4 }
const MOST_HELD = 3
/** Some things on the screen never stand still. */
const MOST_MOVES = 5
/** They say that something is missing for what was tapped, or ask for a price. Passing words say the same. */
const LACKS = ['BagGetWayBox', 'ConfirmDialog']
/** They come by themselves, over what a badge has led to. */
const NEWS = [
  'CardShowPanel',
  'CommonActivityDetailPanel',
  'CommonRewardPanel',
  'EquipAppraiseBox',
  'EquipMasterPromotionView',
  'FirstRechargePanel',
  'FundTipPanel',
  'FunUnlockPanel',
  'JuexueLevelUpBox',
  'LevelUpPanel',
  'MijiTipView',
  'ReviveRemindBox',
  'TalentExpBox',
  'TeachExpBox',
  'WuxuePromotionView',
]

interface Reports {
  /** Hears of each tap. */
  note(step: string): void
  /** Is asked for where a badge stays lit. */
  picture(view: string): Promise<unknown>
}

/** What led to nothing on a former day is tried only once more. */
const knownVain = new Set<string>()

/** There he fights, in an hour of its own. */
const isHuntingGround = (key: string) => /地图\|\d{1,2}\b/.test(key)

/** Something was done by the badge's own button: it has neither led to another view nor only chosen what it lies on. */
function isDeed({ key, isTab }: Badge, before: Seen, after: Seen): boolean {
  const isChosen = after.badges.some((each) => each.key === key && each.isHere)
  return !isTab && !isChosen && !!after.front && after.front === before.front
}

/** A day's way through the screens: from badge to badge, until none is left that leads to something. */
export class Errands {
  readonly done: string[] = []
  readonly vain = new Set<string>()
  private readonly tries = new Map<string, { fruitful: number; vain: number }>()
  /** The badge that led here, as long as nothing was done. */
  private reason: Badge | undefined
  /** How often nothing could be done behind a badge. The first time somebody may only have said good day. */
  private readonly deadEnds = new Map<string, number>()
  /** What was lit before the last tap. */
  private former = new Set<string>()
  /** So many times in a row there was no way out. */
  private held = 0

  constructor(
    private readonly page: Page,
    private readonly reports: Reports,
  ) {}

  async run(): Promise<void> {
    let seen = await look(this.page)
    let idle = 0
    for (let taps = 0; taps < MOST_TAPS && idle < MOST_IDLE; taps++) {
      const next = this.nextIn(seen)
      if (next) {
        idle = 0
        seen = await this.follow(next, seen)
        continue
      }
      seen = await this.wait(seen)
      if (this.nextIn(seen)) continue
      const isAtHome = !seen.front
      seen = await this.turnBack(seen)
      if (isAtHome || this.held) idle++
    }
    for (const key of this.vain) knownVain.add(key)
  }

  /** What lies further down in the view in front comes before all that would lead away from it. */
  private nextIn(seen: Seen): Badge | undefined {
    const next = this.choose(seen)
    if (next && (!seen.front || next.key.startsWith(seen.front))) return next
    return seen.beyond.find((each) => this.isWorthIt(each, MOST_VISITS)) ?? next
  }

  private choose({ badges, offers, isBox }: Seen): Badge | undefined {
    for (const { key } of badges) if (this.isDeadEnd(key)) this.vain.add(key)
    // A tab that says there is something means what its page offers, and so does what a badge has opened.
    const isInvited = isBox || !!this.reason || badges.some(({ isHere }) => isHere)
    const offer = isInvited && offers.find((each) => this.isWorthIt(each, MOST_OFFERS))
    const worthy = badges.filter((each) => this.isWorthIt(each, MOST_VISITS))
    // What a tab has brought up comes before the next tab.
    const next = offer || worthy.find(({ key }) => !this.former.has(key)) || worthy[0]
    // What is chosen already may still have to be tapped.
    return next || badges.find(({ key, isHere }) => isHere && !this.isTried(key) && !knownVain.has(key))
  }

  private isWorthIt({ key, isHere }: Badge, most: number): boolean {
    const { fruitful, vain } = this.triesOf(key)
    if (isHere || this.isDeadEnd(key) || isHuntingGround(key)) return false
    return fruitful < most && vain < (knownVain.has(key) ? 1 : 2)
  }

  private isDeadEnd(key: string): boolean {
    return (this.deadEnds.get(key) ?? 0) >= MOST_DEAD_ENDS
  }

  private isTried(key: string): boolean {
    const { fruitful, vain } = this.triesOf(key)
    return fruitful + vain > 0
  }

  private triesOf(key: string) {
    if (!this.tries.has(key)) this.tries.set(key, { fruitful: 0, vain: 0 })
    return this.tries.get(key)!
  }

  private async follow(badge: Badge, before: Seen): Promise<Seen> {
    const after = await this.tap(badge, before)
    this.former = new Set(before.badges.map(({ key }) => key))
    const isLacking = LACKS.includes(after.front) || (after !== before && after.state === before.state)
    const isFruitful = after !== before && !isLacking
    const tries = this.triesOf(badge.key)
    tries[isFruitful ? 'fruitful' : 'vain']++
    // It may only have been covered for a moment.
    if (isFruitful) tries.vain = 0
    this.reports.note(`${isFruitful ? ' ' : '✗'} ${badge.key}`)
    const isOffer = before.offers.includes(badge)
    // A button may well say what is missing; a badge promises that nothing is.
    if (!isFruitful) {
      if (!isOffer || !isLacking) this.vain.add(badge.key)
    } else if (isOffer) {
      this.done.push(`${this.done.at(-1)?.split('›')[0] ?? ''}›${badge.name}`)
      this.reason = undefined
    } else {
      if (badge.name) this.done.push(badge.name)
      this.reason = isDeed(badge, before, after) ? undefined : badge
    }
    // What came to its place meanwhile is tapped there.
    return isFruitful ? after : look(this.page)
  }

  /** Until the screen has answered. */
  private async tap(badge: Badge, before: Seen): Promise<Seen> {
    const { mouse } = this.page
    if (before.most && before.offers.includes(badge)) {
      await mouse.click(...before.most)
      await this.page.waitForTimeout(300)
    }
    // The button of a dialogue is deaf for a second, though it means something else by then.
    for (const [x, y] of [...badge.places, badge.places[0]!]) {
      if (badge.wheel) {
        await mouse.move(x, y)
        await mouse.wheel(...badge.wheel)
      } else await mouse.click(x, y)
      for (let wait = 0; wait < 12; wait++) {
        await this.page.waitForTimeout(120)
        const after = await look(this.page)
        // Words of before may only fade.
        if (after.state === before.state && before.words.includes(after.words)) continue
        return this.settle()
      }
    }
    return before
  }

  /** Parts of what has just opened stand elsewhere at first, and what was won flies in. */
  private async settle(): Promise<Seen> {
    const placesIn = ({ badges, offers }: Seen) => JSON.stringify([badges, offers])
    let seen = await look(this.page)
    const isMoving = (before: string) => seen.isWaiting || placesIn(seen) !== before
    for (let times = 0, before = ''; times < MOST_MOVES && isMoving(before); times++) {
      before = placesIn(seen)
      await this.page.waitForTimeout(200)
      await nextFrames(this.page)
      seen = await look(this.page)
    }
    return seen
  }

  /** What was opened may still load or begin with a picture that moves, and somebody may still speak. */
  private async wait(seen: Seen): Promise<Seen> {
    const isUnderWay = () => seen.isLocked || seen.isEmpty || seen.isWaiting
    for (let time = 0, calm = 0; time < (isUnderWay() ? 60 : 10) && !this.choose(seen); time++) {
      await this.page.waitForTimeout(300)
      await nextFrames(this.page)
      const next = await look(this.page)
      calm = next.state === seen.state ? calm + 1 : 0
      seen = next
      if (calm >= CALM[seen.isBox ? 'box' : 'scene'] && !isUnderWay()) break
    }
    return seen
  }

  private async turnBack(seen: Seen): Promise<Seen> {
    const { reason } = this
    this.reports.note(`← ${seen.front}`)
    if (seen.isLocked) await this.complain(seen, '锁住')
    else if (seen.isEmpty) await this.complain(seen, '空白')
    const lit = seen.badges.filter(({ isHere }) => isHere)
    const isNew = lit.some(({ key }) => !knownVain.has(`${key}*`) && !this.vain.has(`${key}*`))
    // Nothing was done where a badge has led.
    const isDeadEnd = !!reason && !knownVain.has(reason.key)
    const place = [seen.front || 'home', reason?.name].filter(Boolean).join(' ')
    if (isNew || isDeadEnd) await this.reports.picture(place)
    for (const { key } of lit) this.vain.add(`${key}*`)
    if (reason && !NEWS.includes(seen.front))
      this.deadEnds.set(reason.key, (this.deadEnds.get(reason.key) ?? 0) + 1)
    this.reason = undefined
    if (!seen.front) await this.goAlongMap()
    else if (await leave(this.page)) this.held = 0
    // Some close by themselves, when they have shown what they show.
    else if (++this.held > MOST_HELD && !seen.isLocked) await this.complain(seen, '没有出口')
    return look(this.page)
  }

  private async complain({ front }: Seen, of: string): Promise<void> {
    const complaint = `${front} ${of}`
    if (this.vain.has(complaint)) return
    this.vain.add(complaint)
    await this.reports.picture(complaint)
  }

  private async goAlongMap(): Promise<void> {
    const { mouse } = this.page
    await mouse.move(620, 700)
    await mouse.down()
    await mouse.move(120, 700, { steps: 8 })
    // A hand that rests does not throw it past what lies between.
    await this.page.waitForTimeout(300)
    await mouse.up()
    await this.page.waitForTimeout(300)
  }
}
