import type { Page } from 'playwright'

declare const ombrel: any

/** Who stands still for so long is at rest. */
const CALM_MS = 500
/** Some move for ever: whatever came with them has come to its place by then. */
const MOVING_MS = 1500

/** Waits, and at most so long, until what lies in front has all its pictures and has come to its place. */
export function rest(page: Page, longest: number): Promise<void> {
  return page.evaluate(
    async ([calm, moving, longest]) => {
      const { UI } = ombrel
      let isComing = false
      const shown = (part: any): unknown[] => {
        if (!part?.visible) return []
        isComing ||= typeof part.source === 'string' && part.source && !part.texture?.bitmap
        const { x, y, alpha, scaleX, scaleY, text } = part
        return [x, y, alpha, scaleX, scaleY, `${text}`, part.children?.map(shown)]
      }
      const begin = performance.now()
      let movedAt = begin
      let cameAt = begin
      let last = { views: 0, picture: '' }
      for (let now = begin; now < begin + longest; now = performance.now()) {
        const views: any[] = UI.instance._components
        isComing = views.some((view) => view.visible && /Loading/.test(view.constructor.name))
        const next = { views: views.length, picture: JSON.stringify(shown(views.at(-1))) }
        if (isComing || next.views !== last.views) cameAt = movedAt = now
        if (next.picture !== last.picture) movedAt = now
        if (now - movedAt >= calm || now - cameAt >= moving) return
        last = next
        await new Promise((done) => setTimeout(done, 100))
      }
    },
    [CALM_MS, MOVING_MS, longest] as const,
  )
}
