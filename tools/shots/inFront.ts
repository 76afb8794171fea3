import type { Page } from 'playwright'

/**
 * Whether the view stands on the screen and nothing that covers the game lies over it, by the name of its class or skin;
 * else what is seen in its place.
 */
export async function hiddenBy(page: Page, wanted: string): Promise<string | null> {
  return page.evaluate((wanted) => {
    const { ombrel } = globalThis as any
    const [scene, panel, box] = [1, 2, 4]
    /** Its own name first, then those of what it extends. */
    const names = (part: object) => {
      const found: string[] = []
      for (let type = part.constructor; type?.name; type = Object.getPrototypeOf(type)) found.push(type.name)
      return [...found, (part as any).skinName]
    }
    const stage = ombrel?.display.stage
    if (!stage) return 'no game'
    let isShown = false
    let last = 'nothing'
    const look = (part: any) => {
      if (!part.visible || !part.alpha) return
      const isIt = names(part).includes(wanted)
      // What comes straight onto the stage lies over all views: the first dialogs, when nothing else can be loaded.
      const isDialog = part.parent === stage && part.getChildByName?.('yesBtn')
      if (isIt) isShown = true
      else if ([scene, panel, box].includes(part.componentType) || isDialog) {
        isShown = false
        last = names(part)[0]!
      }
      if (!isIt) for (const child of part.children ?? []) look(child)
    }
    look(stage)
    return isShown ? null : last
  }, wanted)
}
