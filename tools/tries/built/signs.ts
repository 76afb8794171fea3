import { requests } from './behind'
import {
  closest,
  frontOf,
  isAmong,
  isBox,
  isNamed,
  isReached,
  isSelected,
  metAt,
  middleOf,
  nameIn,
  nameOf,
  openViews,
  type Part,
  type Place,
  pagesOf,
  scrollerOf,
  textOf,
  textsOf,
} from './parts'

/** Runs in the page of the built game: what asks the player there to be tapped. */

/** Something that asks to be tapped: a lit badge, or what a view offers. */
export interface Badge {
  /** As the player would call it; empty where nothing is written. */
  name: string
  /** The view it is in, and the control there. */
  key: string
  places: Place[]
  /** It is on the tab that shows already: what it means lies beside it. */
  isHere: boolean
  isTab?: boolean
  /** So far the wheel has to be turned there until it comes into sight. */
  wheel?: Place
}

/** What the player sees of his game. */
export interface Seen {
  /** The view in front; none at home. */
  front: string
  isBox: boolean
  /** Something takes all touches for a while. */
  isLocked: boolean
  /** The server has not answered everything yet. */
  isWaiting: boolean
  /** There is nothing to read in the view in front. */
  isEmpty: boolean
  badges: Badge[]
  /** Those in front that are scrolled out of sight. */
  beyond: Badge[]
  /** What the view in front offers to be done at once. */
  offers: Badge[]
  /** Chooses as many as there are, before something is done with them. */
  most?: Place
  /** Everything that is open, and what it says of the player. */
  state: string
  /** What lies over it for a moment. */
  words: string
}

declare const ombrel: any

/** Words of buttons that do something for the player at once. */
const inviting =
  /^一键升星$|^(一键|免费)?(领取|免费|强化|升级|提升|打开|开启|使用|服用|食用|佩戴|接受|可?签到|祭拜|膜拜|修炼|突破|激活|观看|晋升考核|镶嵌|保存|合成|选取|出锅|启程押镖|随机邀约|游历|未读|确定)$/

/** What they say who have no words. */
const pictures: Record<string, string> = {
  icon_npc_letter_1_png: '未读',
  icon_leiji_sign_png: '签到',
  icon_add_green_png: '提升',
  icon_limit_view_png: '观看',
  icon_event_view_png: '观看',
  icon_rushtop_view_png: '观看',
  icon_liangongfang_shouyi_3_png: '领取',
  icon_talk_8_png: '接受',
  bg_bag_hecheng_bg_5_png: '合成',
  icon_arm_ready_png: '激活',
}

/** On the home screen these shine around what is done. */
const shining = ['ani_preview', 'ani_taskOverMain', 'ani_taskOverGroup', 'ani_taskOverBooty']

const isRule = (part: Part) => part instanceof ombrel.RedPointView
/** On cards a star twinkles instead. */
const isBadge = (part: Part) =>
  isRule(part) || part.source === 'icon_red_png' || part.file === 'partner_tip_ske_json'

/** All that can be seen of a part; badges are whole. */
function seenIn(part: Part): Part[] {
  if (!part.visible || !part.alpha) return []
  return isBadge(part) ? [part] : [part, ...(part.children ?? []).flatMap(seenIn)]
}

const isTab = (part: Part) => isAmong(part, (at) => isNamed(at, 'TabBar', 'RadioButton'))

/** What a page offers comes before its neighbours. */
function badgesIn(view: Part): Badge[] {
  const lit = seenIn(view).flatMap((part) => badgeAt(part, view) ?? [])
  return [...lit.filter(({ isTab }) => !isTab), ...lit.filter(({ isTab }) => isTab)]
}

function badgeAt(part: Part, view: Part): Badge | undefined {
  if (isRule(part)) return ruleAt(part, view)
  if (isBadge(part)) return plainBadgeAt(part, view)
  return shining.some((name) => view[name] === part) ? shineAt(part, view) : undefined
}

function ruleAt(badge: Part, view: Part): Badge | undefined {
  const owner = badge.parent as Part
  const [x, y] = middleOf(badge)
  // Of the last row in a list only a strip may show.
  const wished: Place[] = [middleOf(owner), [x - 30, y + 30], [x, y]]
  const places = wished.filter((place) => isReached(owner, view, place))
  return nameBadge(badge, view, places, isTab(owner) ? [] : [...pagesOf(view), ...rowOf(badge)])
}

/** Many have no name of their own. */
const rowOf = (badge: Part) =>
  [badge.funName, textOf(badge.parent as Part)].some(isWritten) ? [] : middleOf(badge).map(Math.round)

/** Plain ones lie on a corner of what they mean, which lists may draw without a control for each row. */
function plainBadgeAt(badge: Part, view: Part): Badge | undefined {
  const [x, y] = middleOf(badge)
  const onCorner: Place = [x - 16, y + 16]
  const aboveArrow: Place = [x + 12, y + 38]
  const places = [onCorner, aboveArrow].filter((place) => metAt(view, place))
  // Some are buttons themselves.
  if (metAt(view, [x, y]) === badge) places.unshift([x, y])
  return nameBadge(badge, view, places, [...pagesOf(view), Math.round(x), Math.round(y)])
}

/** What rules are called can be read too, unless it ends with an id. */
const isWritten = (name = '') => /^[^|_]*[\u4e00-\u9fff][^|_]*$/.test(name)

function nameBadge(badge: Part, view: Part, places: Place[], where: unknown[]): Badge | undefined {
  if (!places.length) return undefined
  const owner = badge.parent as Part
  const { funName } = badge
  const [control, text] = [nameIn(owner, view), textOf(owner)]
  const key = [nameOf(view), control, funName, text, where.join()].filter(Boolean).join(' ')
  const name = [funName, text].find(isWritten) ?? ''
  // Arrows lead to tabs farther on, of which those in sight come first.
  const isArrow = [control, nameIn(badge, view)].some((name) => /_(left|right)$/.test(name))
  return { name, key, places, isHere: isSelected(owner, view), isTab: isTab(owner) || isArrow }
}

/** It calls the player, but is scrolled out of sight. */
function beyondAt(part: Part, view: Part): Badge | undefined {
  const scroller = (isBadge(part) || part.source in pictures) && scrollerOf(part)
  if (!scroller) return undefined
  const [x, y] = middleOf(part)
  const place = middleOf(scroller)
  const wheel: Place = [x - place[0], y - place[1]]
  const isInSight = 2 * Math.abs(wheel[0]) < scroller.width && 2 * Math.abs(wheel[1]) < scroller.height
  return isInSight ? undefined : { ...tapOn(view, `翻到${textOf(part.parent as Part)}`, place), wheel }
}

function shineAt(part: Part, view: Part): Badge | undefined {
  const owner = part.parent as Part
  const place = middleOf(owner)
  const name = textOf(owner)
  return isReached(owner, view, place) ? tapOn(view, name, place) : undefined
}

/** Half of a folded bar can't be seen; whoever wants to know what waits for him unfolds it. */
function foldedBarIn(view: Part): Badge | undefined {
  const { btn_switch: control, isExpanded } = view
  if (isExpanded !== false) return undefined
  const place = middleOf(control)
  return isReached(control, view, place) ? tapOn(view, '展开', place) : undefined
}

const tapOn = (view: Part, name: string, place: Place): Badge => ({
  name,
  key: `${nameOf(view)} ${name}`,
  places: [place],
  isHere: false,
})

function offerAt(part: Part, view: Part): Badge | undefined {
  const isChest = /Chest|PointBox/.test(nameOf(part)) && part.currentState === 'have'
  const written = typeof part.text === 'string' ? part.text.replaceAll(/\s/g, '') : ''
  const text = isChest ? '打开' : isBook(part) ? '兑换' : (pictures[part.source] ?? written)
  if (!(isBook(part) || inviting.test(text)) || isAmong(part, isNoOffer) || isOut(part, text))
    return undefined
  const place = middleOf(part)
  return isReached(part.parent as Part, view, place) ? tapOn(view, text, place) : undefined
}

/** The library's badge means what coins buy there, too. */
function isBook(part: Part): boolean {
  const goods = part.parent as Part | null
  return goods?.btn_buy === part && isNamed(goods, 'ShopTapItemRenderer')
}

/** Grey buttons would only say why not, tabs lead to other pages, and bars say how far something is. */
const isNoOffer = (part: Part) =>
  isNamed(part, 'TabBar', 'RadioButton', 'ProgressBar') ||
  !!part.filters?.some((filter: object) => isNamed(filter, 'ColorMatrixFilter'))

/** What makes the player stronger has a badge as long as he can pay for it. */
function isOut(part: Part, text: string): boolean {
  const button = /强化|合成|镶嵌|服用|修炼|突破/.test(text) && closest(part, 'Button')
  return !!button && !!button.children?.some((child: Part) => isBadge(child) && !child.visible)
}

function offersIn(view: Part): Badge[] {
  const offers = seenIn(view).map((part) => ({ part, offer: offerAt(part, view) }))
  const isButton = ({ part }: { part: Part }) => !!closest(part, 'Button')
  // Words beside a button say the same as it does.
  return [...offers.filter(isButton), ...offers.filter((each) => !isButton(each))].flatMap(
    ({ offer }) => offer ?? [],
  )
}

/** Changes with whatever a tap may bring about. */
function stateOf(views: Part[], front: Part | undefined, badges: Badge[]): string {
  const { i } = ombrel.cache.get('User.getInfo')
  return JSON.stringify([
    requests.asked,
    views.map(nameOf),
    badges.map(({ key, isHere }) => [key, isHere]),
    Object.entries(i).filter(([name]) => !/time|phy|point/i.test(name)),
    // Times run by themselves.
    front && textsOf(front).join(' ').replaceAll(/\d/g, ''),
  ])
}

export function look(): Seen {
  const all = openViews()
  const isWords = (view: Part) => isNamed(view, 'TooltipStack')
  const views = all.filter((view) => !isWords(view))
  const front = frontOf(views)
  // What lies in front comes first.
  const lit = views.toReversed().flatMap(badgesIn)
  const badges = [...views.flatMap((view) => foldedBarIn(view) ?? []), ...lit]
  const beyond = front ? seenIn(front).map((part) => beyondAt(part, front)) : []
  const { stage } = ombrel.display
  const most = front?.btn_max
  return {
    front: front ? nameOf(front) : '',
    isBox: !!front && isBox(front),
    isLocked: stage.hit(375, 667)?.parent === stage,
    isWaiting: requests.answered < requests.asked,
    isEmpty: !!front && !textsOf(front).some(Boolean),
    badges,
    beyond: beyond.flatMap((badge) => badge ?? []),
    most: most && isReached(most, front, middleOf(most)) ? middleOf(most) : undefined,
    offers: front ? offersIn(front) : [],
    state: stateOf(views, front, badges),
    words: all.filter(isWords).flatMap(textsOf).join(' '),
  }
}
