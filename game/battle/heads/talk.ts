import type { DisplayObject } from '../../../engine/display/displayObject'
import { removeTweens } from '../../../engine/time/tween'
import { tr } from '../../../framework/data/locale'
import { display } from '../../../framework/runtime/display'
import type { Disposable } from '../../../framework/runtime/disposable'
import { setDisposableTimeout } from '../../core/util/disposables'
import { setForeignText, setHtmlText } from '../../core/view/richText'
import { FightHeadType } from '../../shared/fight'
import { popInThenHide } from '../../ui/widgets/tweenEffects'
import type { Talk } from '../fighter'
import type { FightHeadBase, TalkSide } from './fightHeadBase'
import { lift } from './lift'
import { isGreat } from './movies'
import type { Bubble } from './parts'
import { setDeaf } from './taps'

const silenced = [
  'cop_left',
  'cop_right',
  'cop_boss',
  'cop_wear',
  'cop_remind',
  'cop_aside',
  'cop_middle',
  'cop_sp',
] as const
const bubbles = [...silenced, 'cop_sp_boss'] as const
type BubbleName = (typeof bubbles)[number]

const sides: Record<string, BubbleName> = { left: 'cop_left', right: 'cop_right', remind: 'cop_remind' }
const longSides: Record<string, BubbleName> = { left: 'cop_left', right: 'cop_right', wear: 'cop_wear' }
const SKINS: Partial<Record<BubbleName, string>> = {
  cop_wear: 'WearSignSkin',
  cop_sp: 'TalkShoutSkin',
  cop_sp_boss: 'TalkShoutSkin',
}
/** What pops up takes this time to grow. */
const GROW = 300

/** Free between words and the screen's edge. */
const RIM = 8
/** How much higher a bust's words hang where they would cover its face. */
const RAISED = 70
/** Whoever stands nearer to a bust than this would be covered by its words. */
const BESIDE = { x: 360, y: 180 }
/** The same for the longer lines of people. */
const ASIDE = 440

const { CommonNpc, Npc, SpecialMonster, Top_Monster, ZhenfaMonster } = FightHeadType
const people: readonly unknown[] = [CommonNpc, Npc]
/** Whose place is beside the boss, if they stand no lower than the crowd begins. */
const companions: readonly unknown[] = [SpecialMonster, Top_Monster, ZhenfaMonster]
const CROWD = 150

/** What is said, and what follows it. */
export interface Talking {
  text: Talk
  side: TalkSide
  ms: number
  done?: () => void
}

export function talkScale({ scaleX, parent }: FightHeadBase): number {
  return 1 / (scaleX * (parent?.scaleX ?? 1))
}

/** Timed; one at a time: what was said before is forgotten, and so is what was to follow it. */
export function oneTalk(head: FightHeadBase, talk: Talking): Disposable {
  if (!head.visible) return { dispose() {} }
  // A sign that stands there would lie over the words.
  head.hideTalk()
  const handle = speak(head, talk.ms, talk.done)
  head.life.talk = talk
  head.runOnSkinLoad(() => pop(head, bubbleOf(head, talk.side), talk.text, talk.ms))
  return handle
}

/**
 * Above those at the top of the scene their words would cover its bars, and below a bust those who stand there:
 * only between two others his words hang there, for beside him they would seem to be theirs. The player's tasks lie at the
 * left of his own head.
 */
function bubbleOf(head: FightHeadBase, side: TalkSide): BubbleName {
  if (head.isMe) return 'cop_right'
  if (head.bust) return isFree(head, 1) ? 'cop_right' : isAlone(head, -1) ? 'cop_left' : 'cop_boss'
  if (speaksAside(head)) return 'cop_aside'
  return (!isGreat(head) && !isBesideBoss(head) && sides[side]) || 'cop_boss'
}

const isBesideBoss = ({ userType, y }: FightHeadBase): boolean => companions.includes(userType) && y < CROWD

/** Above the people of a place stands the crowd, whose names their words would cover, and the time that they have left. */
const speaksAside = (head: FightHeadBase): boolean =>
  !!head.cop_aside && people.includes(head.userType) && isFree(head, -1, ASIDE)

/** Whether somebody has room for words at his right (1) or left (-1): nobody stands there, nor does the screen end. */
const isFree = (head: FightHeadBase, side: 1 | -1, room?: number): boolean =>
  head.x * side < BESIDE.x / 4 && isAlone(head, side, room)

function isAlone(head: FightHeadBase, side: 1 | -1, room = BESIDE.x): boolean {
  const isBeside = ({ x, y, visible }: DisplayObject) => {
    const away = (x - head.x) * side
    return visible && away > 0 && away < room && Math.abs(y - head.y) < BESIDE.y
  }
  return !head.parent?.children.some(isBeside)
}

function speak(head: FightHeadBase, ms: number, done?: () => void): Disposable {
  const { held } = head.life
  held.end('talk')
  setDeaf(head, 'talk', true)
  const end = () => {
    held.end('talk')
    done?.()
  }
  const timer = setDisposableTimeout(end, ms)
  const talk = {
    dispose() {
      timer.dispose()
      head.life.talk = null
      setDeaf(head, 'talk', false)
      head.hideTalk()
    },
  }
  held.set('talk', talk)
  return {
    dispose() {
      if (held.get('talk') === talk) held.end('talk')
    },
  }
}

function pop(head: FightHeadBase, name: BubbleName, text: Talk, ms: number): void {
  const part = dressed(head, name)
  if (!part) return
  write(part, text)
  lift(head)
  if (name === 'cop_left') keepOnScreen(head, part)
  else if (name === 'cop_right' && (head.bust || head.isMe)) part.currentState = 'beside'
  else if (name === 'cop_right' || name === 'cop_remind') keepFromRightRim(head, part)
  popInThenHide(part, head.talkScale, ms)
}

/**
 * Words at the left rim stand in shorter lines, and come nearer to whoever says them, but not before his face: what a bust
 * says there hangs higher.
 */
function keepOnScreen(head: FightHeadBase, bubble: Bubble): void {
  const { grp_talk: group } = head
  if (!group) return
  // On the screen a bubble is as large as it is made, whatever the size of its head.
  const overhang = () => {
    bubble.validateNow()
    return RIM + bubble.width - group.toGlobal(group.width - bubble.right, 0).x
  }
  bubble.currentState = 'left'
  if (overhang() > 0 || head.bust) bubble.currentState = 'near'
  const shift = overhang()
  if (head.bust && shift > 0) group.y -= RAISED
  group.x += Math.max(0, shift)
}

function keepFromRightRim({ grp_talk: group }: FightHeadBase, bubble: Bubble): void {
  if (!group) return
  bubble.validateNow()
  const end = group.toGlobal(bubble.left, 0).x + bubble.width + RIM
  group.x -= Math.max(0, end - display.stageW)
}

/** Most heads never say a word: their bubbles are dressed for the first one. */
function dressed(head: FightHeadBase, name: BubbleName): Bubble | undefined {
  const part = head[name]
  if (part) head.blank.dress(part, SKINS[name] ?? 'TalkBubbleSkin')
  return part
}

/** What other players write is neither markup nor the key of a text. */
function write({ lbl_talk: label }: Bubble, text: Talk): void {
  if (typeof text === 'string') setHtmlText(label, tr(text))
  else setForeignText(label, text.foreign)
}

export function longTalk(head: FightHeadBase, text: Talk, side: TalkSide): void {
  const name = speaksAside(head) ? 'cop_aside' : (longSides[side] ?? 'cop_boss')
  const part = dressed(head, name)
  if (!part) return
  // Since he spoke last somebody may have come or gone beside him.
  if (people.includes(head.userType)) head.hideTalk()
  write(part, text)
  lift(head)
  removeTweens(part)
  const { talkScale: scale } = head
  Object.assign(part, { visible: true, alpha: 1, scaleX: scale, scaleY: scale })
}

/** Whoever waits for the end of the words still hears of it. */
export function changeTalkDir(head: FightHeadBase, side: TalkSide): void {
  const { talk } = head.life
  if (talk && talk.side !== side) head.oneTalk(talk.text, side, talk.ms, talk.done)
}

export function hideTalk(head: FightHeadBase): void {
  for (const name of silenced) {
    const part = head[name]
    if (!part) continue
    removeTweens(part)
    part.visible = false
  }
  comeHome(head)
}

function comeHome(head: FightHeadBase): void {
  if (!bubbles.some((name) => head[name]?.visible)) head.life.held.end('lifted')
}

/** From among the sworn: where the scene has room for it. */
export function jinlanTalk(
  head: FightHeadBase,
  { text, ms, done }: Talking,
  bottom: number,
  right: number,
): void {
  speak(head, ms, done)
  if (head.cop_middle) Object.assign(head.cop_middle, { bottom, right })
  pop(head, 'cop_middle', text, ms)
}

/** The name of a blow, which is no longer told than it takes. */
export function skillShout(head: FightHeadBase, text: string, own: boolean): void {
  const part = dressed(head, own ? 'cop_sp' : 'cop_sp_boss')
  if (!part || head.cop_right?.visible) return
  part.lbl_talk.text = text
  lift(head)
  popInThenHide(part, head.talkScale, 1000)
  head.life.held.set(
    'shout',
    setDisposableTimeout(() => comeHome(head), GROW + 1000 + 100),
  )
}
