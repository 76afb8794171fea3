import type { Page } from 'playwright'
import type { DisplayObject } from '../../engine/display/displayObject'

/** Something that asks to be tapped: a lit badge, or what a view offers. */
export interface Badge {
  /** As the player would call it. */
  name: string
  /** The view it is in, and the control there. */
  key: string
  places: [x: number, y: number][]
  /** It is on the tab that shows already: what it means lies beside it. */
  isHere: boolean
}

/** What the player sees of his game. */
export interface Seen {
  /** The view in front; none at home. */
  front: string
  isBox: boolean
  /** Something takes all touches for a while. */
  isLocked: boolean
  /** There is nothing to read in the view in front. */
  isEmpty: boolean
  badges: Badge[]
  /** What the view in front offers to be done at once. */
  offers: Badge[]
  /** Everything that is open, and what it says of the player. */
  state: string
}

declare const ombrel: any

/** Counts what the game asks its server, so that taps which change nothing on the screen are seen to do something. */
export function countRequests(page: Page): Promise<void> {
  return page.evaluate(() => {
    const socket = ombrel.getSocket()
    const request = socket.request.bind(socket)
    Object.assign(globalThis, { asked: 0 })
    socket.request = (...args: unknown[]) => {
      ;(globalThis as any).asked++
      return request(...args)
    }
  })
}

export function look(page: Page): Promise<Seen> {
  return page.evaluate(() => {
    const { UI, cache, display, RedPointView } = ombrel
    const [panel, box] = [2, 4]
    type Part = DisplayObject & Record<string, any>
    const views: Part[] = UI.instance._components.filter((view: Part) => view.stage && view.visible)
    // Boxes lie over all panels, whichever came last.
    const isInFront = (view: Part, type: number) =>
      view.componentType === type && !['TooltipStack', 'EntryBanner'].includes(view.constructor.name)
    const front =
      views.findLast((view) => isInFront(view, box)) ?? views.findLast((view) => isInFront(view, panel))

    /** The name that the skin or the code around gives a part. */
    const nameIn = (part: Part, view: Part): string => {
      for (let at: Part | null = part; at && at !== view; at = at.parent as Part | null)
        for (
          let owner = at.parent as Part | null;
          owner;
          owner = owner === view ? null : (owner.parent as Part | null)
        )
          for (const key in owner)
            if (owner[key] === at && !/^_|^(parent|stage|\d+)$/.test(key)) return `${key}`
      return part.constructor.name
    }
    const textsOf = (part: Part): string[] =>
      !part.visible
        ? []
        : typeof part.text === 'string'
          ? [part.text]
          : (part.children ?? []).flatMap((child: Part) => textsOf(child))
    /** Pages of a view have the same buttons at the same places. */
    const pagesOf = (part: Part): string[] =>
      !part.visible
        ? []
        : named('RadioButton')(part) && part.selected
          ? textsOf(part).slice(0, 1)
          : (part.children ?? []).flatMap((child: Part) => pagesOf(child))
    const textOf = (part: Part): string => textsOf(part).find((text) => text && text.length < 12) ?? ''
    const isAmong = (part: Part | null, is: (part: Part) => boolean): boolean =>
      !!part && (is(part) || isAmong(part.parent as Part | null, is))
    const isWithin = (part: Part | null, whole: Part) => isAmong(part, (at) => at === whole)
    /** A finger there meets the control, and nothing that lies over it. Lists draw their rows without a control for each. */
    const isReached = (control: Part | null, view: Part, [x, y]: [number, number]): boolean => {
      if (x < 0 || x > 750 || y < 0 || y > display.stageH) return false
      const met = display.stage.hit(x, y)
      for (let at = met; at; at = at.parent) if (at.enabled === false) return false
      if (!met?.touchEnabled || met === view || !isWithin(met, view)) return false
      return !control || isWithin(met, control) || isWithin(control, met)
    }
    const named = (name: string) => (thing: object) => thing.constructor.name === name
    /** Grey buttons would only say why not, tabs lead to other pages, and bars say how far something is. */
    const isOffer = (part: Part) =>
      !isAmong(
        part,
        (at) =>
          named('TabBar')(at) ||
          named('RadioButton')(at) ||
          named('ProgressBar')(at) ||
          !!at.filters?.some(named('ColorMatrixFilter')),
      )
    const middle = (of: Part): [number, number] => {
      const { x, y } = of.toGlobal(of.width / 2, of.height / 2)
      return [x, y]
    }

    const badges: Badge[] = []
    const offers: Badge[] = []
    /** Say the same beside their button. */
    const words: Badge[] = []
    const inviting =
      /^(一键|免费)?(领取|免费|强化|升级|提升|打开|开启|使用|服用|佩戴|接受|可?签到|祭拜|膜拜|修炼|突破|激活|观看|晋升考核|镶嵌|保存|合成|选取|出锅|随机邀约|未读|确定)$/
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
    }
    /** On the home screen these shine around what is done. */
    const shining = ['ani_preview', 'ani_taskOverMain', 'ani_taskOverGroup', 'ani_taskOverBooty']
    const search = (part: Part, view: Part) => {
      if (!part.visible || !part.alpha) return
      if (shining.some((name) => view[name] === part)) {
        const owner = part.parent as Part
        const places = [middle(owner)].filter((place) => isReached(owner, view, place))
        const name = textOf(owner)
        if (places.length)
          badges.push({ name, key: `${view.constructor.name} ${name}`, places, isHere: false })
      }
      const isRule = part instanceof RedPointView
      if (isRule || part.source === 'icon_red_png') {
        const owner = part.parent as Part
        const [x, y] = middle(part)
        // Plain ones lie on a corner of what they mean.
        const wished: [number, number][] = isRule
          ? // Of the last row in a list only a strip may show.
            [middle(owner), [x - 30, y + 30], [x, y]]
          : [
              [x - 16, y + 16],
              // Arrows have theirs above them.
              [x + 12, y + 38],
            ]
        const places = wished.filter((place) => isReached(isRule ? owner : null, view, place))
        if (!places.length) return
        const { funName } = part as Part
        const control = nameIn(owner, view)
        const text = textOf(owner)
        let isHere = false
        for (let at: Part | null = owner; at && at !== view; at = at.parent as Part | null)
          isHere ||= at.selected === true
        const where = isRule ? '' : [...pagesOf(view), Math.round(x), Math.round(y)].join()
        const key = [view.constructor.name, control, funName, text, where].filter(Boolean).join(' ')
        badges.push({ name: funName || text || control, key, places, isHere })
        return
      }
      const isChest = /Chest/.test(part.constructor.name) && part.currentState === 'have'
      const sign = isChest ? '打开' : pictures[part.source]
      const text = sign ?? (typeof part.text === 'string' ? part.text.replaceAll(/\s/g, '') : '')
      if (
        view === front &&
        inviting.test(text) &&
        isOffer(part) &&
        isReached(part.parent as Part, view, middle(part))
      ) {
        const list = isAmong(part, named('Button')) ? offers : words
        const key = `${view.constructor.name} ${text}`
        list.push({ name: text, key, places: [middle(part)], isHere: false })
      }
      for (const child of part.children ?? []) search(child, view)
    }
    // Half of a folded bar can't be seen; whoever wants to know what waits for him unfolds it.
    for (const view of views) {
      const { btn_switch: control, isExpanded } = view
      if (isExpanded !== false || !isReached(control, view, middle(control))) continue
      const key = `${view.constructor.name} 展开`
      badges.push({ name: '展开', key, places: [middle(control)], isHere: false })
    }
    // What lies in front comes first.
    for (const view of views.toReversed()) search(view, view)
    const { i } = cache.get('User.getInfo')
    const { asked } = globalThis as any
    const state = JSON.stringify([
      asked,
      views.map((view) => view.constructor.name),
      badges.map(({ key, isHere }) => [key, isHere]),
      Object.entries(i).filter(([name]) => !/time|phy|point/i.test(name)),
      // Times run by themselves.
      front && textsOf(front).join(' ').replaceAll(/\d/g, ''),
    ])
    const isBox = front?.componentType === box
    const isLocked = display.stage.hit(375, 667)?.parent === display.stage
    const isEmpty = !!front && !textsOf(front).some(Boolean)
    return {
      front: front?.constructor.name ?? '',
      isBox,
      isLocked,
      isEmpty,
      badges,
      offers: [...offers, ...words],
      state,
    }
  })
}

/** As a player would: by the button that closes it, beside a box, or by the menu. Answers whether there was a way out. */
export async function leave(page: Page): Promise<boolean> {
  const ways = await page.evaluate(() => {
    const { UI, display } = ombrel
    const views: any[] = UI.instance._components.filter(({ stage, visible }: any) => stage && visible)
    const ofType = (type: number) => views.findLast((view) => view.componentType === type)
    const front = ofType(4) ?? ofType(2)
    const closing = [
      'noBtn',
      'btn_close',
      'btn_back',
      'btn_exit',
      'btn_return',
      'closeBtn',
      'btn_ok',
      'btn_skip',
    ]
    const closes = (part: any): any =>
      part.notice === 'common.close' ? part : (part.children ?? []).map(closes).find(Boolean)
    const controls = [
      ...closing.map((name) => front?.[name]),
      front && closes(front),
      views.find(({ constructor: { name } }) => name === 'MenuView')?.btn_world,
    ]
    const places = controls
      .filter((control) => control?.stage)
      .map((control) => ({ control, ...control.toGlobal(control.width / 2, control.height / 2) }))
      .filter(({ control, x, y }) => {
        for (let met = display.stage.hit(x, y); met; met = met.parent) if (met === control) return true
        return false
      })
    return [...places, { x: 375, y: 4 }, { x: 375, y: display.stageH - 4 }].map(({ x, y }) => [x, y] as const)
  })
  const views = () =>
    page.evaluate(() =>
      ombrel.UI.instance._components
        .filter(({ componentType: type, visible }: any) => visible && (type === 2 || type === 4))
        .map((view: object) => view.constructor.name)
        .join(),
    )
  const before = await views()
  for (const [x, y] of ways) {
    await page.mouse.click(x, y)
    for (let wait = 0; wait < 4; wait++) {
      await page.waitForTimeout(200)
      if ((await views()) !== before) return true
    }
  }
  return false
}

/** The rules behind all badges that are lit: those that count for nothing but themselves. */
export function litRules(page: Page): Promise<string[]> {
  return page.evaluate(() => {
    const { RedPointManager, RedPointGroup } = ombrel
    const lit = RedPointManager.rules.filter((rule: any) => rule.visible && !(rule instanceof RedPointGroup))
    return [...new Set(lit.map(({ name }: any) => name))] as string[]
  })
}
