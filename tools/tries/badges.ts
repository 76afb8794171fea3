import type { Page } from 'playwright'
import type { DisplayObject } from '../../engine/display/displayObject'

/** A badge that is lit in the view in front, and where a finger would follow it. */
export interface Badge {
  /** The view, the names that lead to the control, and what is written on it. */
  name: string
  view: string
  places: [x: number, y: number][]
  /** It is on the tab that shows already: what it means lies beside it. */
  isHere: boolean
}

/** What the player sees of his game. */
export interface Seen {
  /** The view in front; none at home. */
  front: string
  badges: Badge[]
  /** What the view in front offers to be done at once. */
  offers: Badge[]
  /** Everything that is open, and what it says of the player. */
  state: string
}

declare const ombrel: any

/** Counts what the game asks its server, so that taps which change nothing on the screen are seen to do something. */
export function countRequests(page: Page): Promise<void> {
  return page.evaluate(async () => {
    const source = '/framework/net/socket.ts'
    const { getSocket } = await import(/* @vite-ignore */ source)
    const socket = getSocket()
    const request = socket.request.bind(socket)
    Object.assign(globalThis, { asked: 0 })
    socket.request = (...args: unknown[]) => {
      ;(globalThis as any).asked++
      return request(...args)
    }
  })
}

export function look(page: Page): Promise<Seen> {
  return page.evaluate(async () => {
    const load = (source: string) => import(/* @vite-ignore */ source)
    const [{ RedPointView }, { display }] = await Promise.all([
      load('/framework/ui/redPointView.ts'),
      load('/framework/runtime/display.ts'),
    ])
    const { UI, cache } = ombrel
    const [panel, box] = [2, 4]
    type Part = DisplayObject & Record<string, any>
    const views: Part[] = UI.instance._components.filter((view: Part) => view.stage && view.visible)
    const front = views.findLast(
      ({ componentType: type, constructor: { name } }) =>
        (type === panel || type === box) && name !== 'TooltipStack',
    )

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
    const textOf = (part: Part): string =>
      typeof part.text === 'string' && part.text.length < 12
        ? part.text
        : ((part.children ?? []).map(textOf).find(Boolean) ?? '')

    const badges: Badge[] = []
    const offers: Badge[] = []
    const inviting = /领取|免费|强化|升级|提升|一键|打开|开启|祭拜|膜拜|修炼|突破|激活/
    const search = (part: Part, view: Part) => {
      if (!part.visible || !part.alpha) return
      if (part instanceof RedPointView) {
        const owner = part.parent as Part
        const middle = (of: Part) => of.toGlobal(of.width / 2, of.height / 2)
        const places = [middle(part), middle(owner)].map(({ x, y }) => [x, y] as [number, number])
        const isOnScreen = ([x, y]: [number, number]) => x > 0 && x < 750 && y > 0 && y < display.stageH
        if (!isOnScreen(places[0]!)) return
        const name = [(part as any).funName || nameIn(owner, view), textOf(owner)].filter(Boolean).join(' ')
        let isHere = false
        for (let at: Part | null = owner; at && at !== view; at = at.parent as Part | null)
          isHere ||= at.selected === true
        badges.push({ name, view: view.constructor.name, places, isHere })
        return
      }
      const text = part.touchEnabled && part.enabled !== false && view === front ? textOf(part) : ''
      if (inviting.test(text) && part.width < 400) {
        const { x, y } = part.toGlobal(part.width / 2, part.height / 2)
        offers.push({ name: text, view: view.constructor.name, places: [[x, y]], isHere: false })
      }
      for (const child of part.children ?? []) search(child, view)
    }
    for (const view of front ? [front] : views) search(view, view)
    const { i } = cache.get('User.getInfo')
    const { asked } = globalThis as any
    const state = JSON.stringify([
      asked,
      views.map((view) => view.constructor.name),
      badges.map(({ name }) => name),
      i,
    ])
    return { front: front?.constructor.name ?? '', badges, offers, state }
  })
}

/** The rules behind all badges that are lit: those that count for nothing but themselves. */
export function litRules(page: Page): Promise<string[]> {
  return page.evaluate(async () => {
    const load = (source: string) => import(/* @vite-ignore */ source)
    const { RedPointManager } = await load('/framework/data/redPoint/redPointManager.ts')
    const { RedPointGroup } = await load('/framework/data/redPoint/redRule.ts')
    const lit = RedPointManager.rules.filter((rule: any) => rule.visible && !(rule instanceof RedPointGroup))
    return [...new Set(lit.map(({ name }: any) => name))] as string[]
  })
}
