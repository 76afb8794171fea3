/*
 * Puts ordinary heads on a test scene, drives them through talk, blows, death, masks, buffs and
 * taps, and checks what they show after given stretches of time. The tests share one scene kit:
 * pass() lets milliseconds go by, NOW is the start in seconds, and tips collects the messages
 * shown to the player. Several tests depend on heads being pooled, so they compare identities and
 * look for timers, callbacks or looks that one fighter might leave to the next. Times in the
 * records are absolute, which makes the order and the sum of the pass() calls matter.
 */
import { expect, test, vi } from 'vitest'
import { DisplayContainer } from '../../../engine/display/displayContainer'
import { pendingTimers } from '../../../engine/time/timers'
import { activeTweenCount } from '../../../engine/time/tween'
import { on } from '../../../framework/runtime/events'
import { setOption } from '../../../framework/runtime/options'
import { fightClock } from '../../core/fight/fightClock'
import { FightHeadBuffType as Buff, FightHeadType as Kind } from '../../shared/fight'
import type { Fighter } from '../fighter'
import { FightHead } from './fightHead'
import type { FightHeadBase } from './fightHeadBase'
import { NOW, testScene } from './testScene'

const kit = testScene()
const { pass, tips } = kit

const add = (role: Partial<Fighter> = {}): FightHeadBase => kit.scene.add(role, 375, 600)

test('a head that has lived through everything is like a new one', () => {
  // Writes down the looks of a head and of its parts, one line each, while it is briefly on the
  // stage. Two heads are alike when their lists are equal, in order as well.
  const looks = (head: FightHeadBase) => {
    const found: string[] = []
    kit.scene.grp_1.addChild(head)
    pass(50)
    const visit = (object: any, path: string) => {
      // Bubbles keep the skin that they have got.
      if (path.includes('cop_')) return
      const { x, y, scaleX, alpha, visible, width, rotation, text, source, filters, touchEnabled, value } =
        object
      const look = [
        x,
        y,
        scaleX,
        alpha,
        visible,
        width,
        rotation,
        text,
        source,
        filters?.length,
        touchEnabled,
        value,
      ]
      found.push(`${path} ${look.join()}`)
      if (!(object instanceof DisplayContainer)) return
      // A part that is a property of the head goes by that name, others by their index, so a
      // mismatch tells which part has kept something.
      for (const [i, child] of object.children.entries()) visit(child, `${path}/${nameOf(head, child) ?? i}`)
    }
    visit(head, '')
    kit.scene.grp_1.removeChild(head)
    return found
  }
  const nameOf = (head: any, part: unknown) => Object.keys(head).find((key) => head[key] === part)
  const fresh = looks(new FightHead())

  // The head gets as many kinds of state as possible, even contradictory ones. A new feature that
  // leaves a trace on a head should be set off here too, or its cleaning up goes unchecked.
  const head = add({
    type: Kind.Boss,
    hp: 40,
    isChoose: true,
    kill: 900,
    bountyTs: NOW + 30,
    token: { cId: 920 },
    icon: 4,
  })
  head.setOwner({ id: 3, name: '玄清子' })
  head.customBuff(43, Buff.dodge, NOW + 60)
  head.customBuff(42, Buff.rage, -1)
  head.fightStatus(true)
  head.setFight()
  head.onUpDateEnemyState(true)
  head.fightSelectEnabled = false
  head.oneTalk('main@mmxk', 'right', 3000)
  head.skillShout('剑气长虹')
  head.bossViolent()
  head.addHeal()
  head.addGuildMv(1)
  head.showRedType('task_fight')
  head.hitShake()
  head.reduceHpEffect()
  pass(120)
  head.hp = 0
  head.setUserInfo({ nextTime: NOW + 90, hideTs: NOW + 90, _offline_: true, sId: 3 })
  head.setFight()
  head.dieEffect(null, 0, 'death')
  pass(200)
  FightHead.recycle(head)
  expect(looks(head)).toEqual(fresh)
  expect({ ...head.life, held: null }).toEqual({ ...new FightHead().life, held: null })

  const next = FightHead.create()
  expect(next).toBe(head)
  // Recycling twice must not put the head into the pool twice. Otherwise the two create() calls
  // below would both hand out this one head, and two fighters would share it.
  FightHead.recycle(head)
  FightHead.recycle(head)
  expect(FightHead.create()).not.toBe(FightHead.create())
})

test('heads leave nothing running behind', () => {
  // Counted before the head exists, since the scene may have timers and tweens of its own. Nothing
  // is recycled by hand: taking the scene off the stage has to be enough to end what the head
  // runs.
  const before = [pendingTimers().length, activeTweenCount()]
  const head = add({
    type: Kind.Boss,
    bountyTs: NOW + 30,
    hideTs: NOW + 900,
    nextAoeTime: NOW + 9,
    firstAtk: 1,
  })
  head.isMe = true
  head.customBuff(43, Buff.dodge, -1)
  head.oneTalk('main@mmxk')
  head.longTalk('main@mmxk', 'wear')
  head.showCD(false)
  head.dieEffect(null, 500)
  pass(100)
  kit.scene.parent!.removeChild(kit.scene)
  pass(50)
  expect([pendingTimers().length, activeTweenCount()]).toEqual(before)
})

test('many calls draw twice: at once and when they have ended', () => {
  const head = add()
  // The redraw from arriving on the stage opens a window of 50 ms. It must have closed, or even
  // the first refresh() would only be noted for later. Of the ten calls the first draws at once,
  // and the other nine together cause one more redraw when the window ends.
  pass(200)
  const drawn = vi.spyOn(head, 'redraw')
  for (let i = 0; i < 10; i++) head.refresh()
  expect(drawn).toHaveBeenCalledTimes(1)
  pass(200)
  expect(drawn).toHaveBeenCalledTimes(2)
})

test('what a blow takes drains behind the bar; a scratch is gone at once', () => {
  const head = add({ hp: 1000, maxHp: 1000 })
  const { thumb_pre: front, thumb_back: back } = head.pro_hp
  const widths = () => [front.width, back.width].map(Math.round)
  head.hp = 995
  // A full bar is 168 wide: 995 of 1000 gives 167.16, and 500 gives 84. After the small loss both
  // thumbs follow at once; after the big one the back thumb stays at 167 for a while.
  expect(widths()).toEqual([167, 167])
  head.hp = 500
  expect(widths()).toEqual([84, 167])
  // The flash of a blow must not hold the rest back.
  head.reduceHpEffect()
  pass(300)
  expect(widths()).toEqual([84, 84])
  head.hp = 4000
  expect(head.hp).toBe(1000)

  // With a maximum of 0 there is no share to work out, so the bar is full while there is health
  // and empty at 0.
  const unknown = add({ hp: 7, maxHp: 0 })
  expect(unknown.pro_hp.thumb_pre.width).toBe(168)
  pass(120)
  unknown.hp = 0
  expect(unknown.pro_hp.thumb_pre.width).toBe(0)
})

test('words are said one at a time, above all heads, and whoever waits for their end hears of it', () => {
  const head = add()
  const said: string[] = []
  head.oneTalk('main@mmxk', 'left', 1000, () => said.push('first'))
  // The second talk takes the place of the first, whose callback is dropped: in the end 'second'
  // is the one entry in said.
  head.oneTalk('main@mmxk', 'left', 1000, () => said.push('second'))
  pass(400)
  expect(head.grp_talk!.parent).toBe(kit.scene.grp_plotContainer)
  // The bubble now lies in a layer of the scene. The two scales cancel each other out, so the
  // words appear at their natural size.
  expect(head.cop_left!.scaleX * head.grp_talk!.scaleX).toBeCloseTo(1)
  expect(head.touchEnabled).toBe(false)

  const { x } = head.grp_talk!
  head.x += 100
  // The head moves 100 in its own layer, which is drawn at 0.65, so the bubble in the other layer
  // has to follow by 65.
  expect(head.grp_talk!.x - x).toBeCloseTo(65)
  head.visible = false
  expect(head.grp_talk!.visible).toBe(false)
  head.visible = true
  expect(head.grp_talk!.visible).toBe(true)
  head.changeTalkDir('right')
  expect([head.cop_left!.visible, head.cop_right!.visible]).toEqual([false, true])
  // That makes 1300 ms since the call, and still nobody has heard of the end though 1000 were
  // asked for. It comes before 1500, so the time given is not the whole life of a bubble.
  pass(900)
  expect(said).toEqual([])
  pass(200)
  expect(said).toEqual(['second'])
  expect([head.grp_talk!.parent, head.touchEnabled]).toEqual([null, true])

  const handle = head.oneTalk('main@mmxk')
  handle.dispose()
  expect([head.cop_left!.visible, head.touchEnabled]).toEqual([false, true])
  head.oneTalk({ foreign: '<b>main@mmxk</b>' })
  expect(head.cop_left!.lbl_talk.text).toBe('<b>main@mmxk</b>')
})

test('what is said at the right rim stays on the screen', () => {
  const head = kit.scene.add({}, 620, 300)
  head.oneTalk('我只要《山河谱》。动手吧！', 'right')
  pass(400)
  const { x } = head.cop_right!.toGlobal(head.cop_right!.width, 0)
  expect(Math.round(x)).toBe(742)
})

test('what the player says stands off the tasks at his left', () => {
  const head = add()
  head.isMe = true
  head.longTalk('main@mmxk', 'wear')
  head.oneTalk('main@mmxk', 'left')
  const { cop_left, cop_right, cop_wear } = head
  // For the player's own head a talk asked for at the left comes out at the right, and it also
  // replaces the long talk that was showing.
  expect([cop_left, cop_right, cop_wear].map((part) => part!.visible)).toEqual([false, true, false])
})

test('whoever waits for the end of a fighter hears of it once, whatever comes between', () => {
  const ended: string[] = []
  const end = (name: string) => () => void ended.push(name)
  add().dieEffect(end('seen'), 0, 'escape', false)
  add().dieEffect(end('unknown kind'), 0, 'vanished' as 'leave')
  const gone = add()
  kit.scene.grp_1.removeChild(gone)
  gone.dieEffect(end('off the stage'))
  // An unknown kind of death and a head off the stage have nothing to play, so their callbacks
  // come at once. The escape asked for first is still playing and reports last.
  expect(ended).toEqual(['unknown kind', 'off the stage'])
  pass(1100)
  expect(ended.splice(0)).toEqual(['unknown kind', 'off the stage', 'seen'])

  const taken = add({ id: 44 })
  // Scenes give the head back when it has ended; by then it may have been taken already.
  taken.dieEffect(() => {
    ended.push(`taken ${taken.id}`)
    FightHead.recycle(taken)
  }, 500)
  // Recycling ends the death early, which calls the callback, which recycles the same head again
  // from within. The callback must still read id 44, and the 500 ms must not run out later on the
  // head's next fighter, 45.
  FightHead.recycle(taken)
  expect(ended).toEqual(['taken 44'])
  const next = FightHead.create()
  next.setUserInfo({ id: 45 })
  pass(2000)
  expect([ended.length, next.id]).toEqual([1, 45])
  expect(FightHead.create()).not.toBe(next)
})

test('the fallen wait for their return, or for the player, and stand up again', () => {
  const head = add({ hp: 10, _canReborn: true, skill: { 1: { ts: NOW + 50 } } })
  const shared = head.getUserInfo!.skill!
  const look = () => [head.grp_dead!.visible, head.g_time!.visible, head.grp_head.visible]
  // The blow is already counted, but the figure stays up until dieDelay, 2000 ms from now, has
  // passed.
  head.dieDelay = fightClock() + 2000
  head.hp = 0
  expect(look()[2]).toBe(true)
  pass(2100)
  expect(look()).toEqual([true, false, false])
  // Death clears the skill's time in the head's own record. The row handed in may be used
  // elsewhere and has to keep NOW + 50.
  expect([head.getUserInfo!.skill![1]!.ts, shared[1]!.ts]).toEqual([0, NOW + 50])
  head.setUserInfo({ nextTime: NOW + 32 })
  expect(look()).toEqual([true, true, false])
  // About 2.1 of the 32 seconds are gone, which leaves 29.9, shown as 30. After 31 more the return
  // is past and the figure stands again.
  expect(head.lbl_time!.text).toBe('00:00:30')
  pass(31_000)
  expect(look()[2]).toBe(true)
})

test('a mask is put on and off behind a cloud, and its bearer is told how long it holds', () => {
  const visible = on('get_fightPanel_visible', () => true)
  const changed = vi.fn()
  const listener = on('fight_myinfo_change', changed)
  const head = add({ uId: 5 })
  head.isMe = true
  // The head has to be seen without a mask first: the change is what plays the cloud, not a mask
  // found at the first look.
  pass(60)
  head.setUserInfo({ hideTs: NOW + 400 })
  pass(60)
  expect(head.img_click!.touchEnabled).toBe(false)
  pass(1100)
  expect([head.pro_hp.lbl_name.text, head.g_level.visible, head.img_click!.touchEnabled]).toEqual([
    '蒙面侠客',
    false,
    true,
  ])
  // The mask holds 400 seconds, so the tips fall due about 100 and 340 seconds in, and the name is
  // back before the 420 are over.
  pass(420_000)
  expect(tips).toEqual(['蒙面状态剩余5分钟', '蒙面状态剩余1分钟'])
  expect([changed.mock.calls.length, head.pro_hp.lbl_name.text]).toEqual([1, '叶知秋'])
  for (const each of [visible, listener]) each.dispose()
})

test('buffs and skills show until each of them ends', () => {
  const head = add({ buffs: [{ id: 40, duration: NOW + 20 }], skill: { 1: { ts: NOW + 10 } } })
  const rages = () => head.life.held.has('rage')
  expect(rages()).toBe(true)
  pass(10_100)
  // The skill ran until NOW + 10 and took the rage with it, while buff 40 lasts until NOW + 20 and
  // keeps the list visible.
  expect([rages(), head.list_buff!.visible]).toEqual([false, true])
  head.customBuff(43, Buff.dodge, NOW + 15)
  pass(1000)
  expect(head.life.held.has('ghosts')).toBe(true)
  pass(8000)
  expect(head.life.held.has('ghosts')).toBe(false)

  head.setUserInfo({ buffs: [{ id: 42, duration: NOW + 1 }, { id: 42 }] })
  // The first of a kind decides, though another still works.
  expect([head.hasBuff(Buff.rage), head.getBuff(Buff.rage)]).toEqual([false, { id: 42 }])
})

test('a tap chooses the living only, also while they speak', () => {
  const chosen: unknown[] = []
  const listener = on('select_fighter', (id: unknown) => void chosen.push(id))
  const alive = kit.scene.add({ id: 'talk_npc', hp: undefined, maxHp: undefined }, 150, 300)
  const fallen = kit.scene.add({ hp: 0 }, 600, 300)
  // Health that is undefined counts as alive; a plain 0 does not.
  alive.getUserInfo!.hp = undefined
  pass(100)
  kit.finger.tap(150, 300)
  pass(300)
  kit.finger.tap(600, 300)
  pass(300)
  alive.oneTalk('main@mmxk', 'left', 9000)
  pass(400)
  kit.finger.tap(150, 300)
  pass(300)
  alive.fightSelectEnabled = false
  kit.finger.tap(150, 300)
  expect([chosen, fallen.hp]).toEqual([['talk_npc', 'talk_npc'], 0])
  listener.dispose()
})

test('clothes that wear out warn at the highest share they fell below', () => {
  const head = add({ fashion: [0, 0, 210001], fdu: 1000 })
  const { count } = head.life.clothes!
  head.onUpdateFDu(count * 0.55)
  // A share of 0.55 gives no tip, 0.25 gives the one for 30%, and 0.24 lies in the same stretch
  // and must not repeat it.
  for (const share of [0.25, 0.24]) head.onUpdateFDu(count * share)
  expect(tips).toEqual([expect.stringContaining('耐久不足30%')])
})

test('options show a scene without its portraits', () => {
  setOption('testHideSkin', '1')
  const head = add()
  expect(head.cmp_playerhead.visible).toBe(false)
  // Options outlive a test, so this one is taken back before other heads are drawn.
  setOption('testHideSkin')
})
