import type { Page } from 'playwright'

/**
 * Nothing when the view stands on the screen and no other one covers it; else what is seen in its place. It is known by the
 * name of its class or skin, or by its own.
 */
export async function hiddenBy(page: Page, wanted: string): Promise<string | null> {
  return page.evaluate(async (wanted) => {
    // The first picture stands there before the game does.
    const source = '/framework/runtime/display.ts'
    const { display } = await import(/* @vite-ignore */ source)
    const [scene, panel, box] = [1, 2, 4]
    /** Its own name first, then those of what it extends. */
    const names = (part: object) => {
      const found: string[] = []
      for (let type = part.constructor; type?.name; type = Object.getPrototypeOf(type)) found.push(type.name)
      return [...found, (part as any).skinName, (part as any).name]
    }
    const { stage } = display
    if (!stage) return 'nothing'
    /** Whether anything of it is drawn; what fades out is still open. */
    const isSeen = (part: any): boolean =>
      part.visible && part.alpha > 0.1 && (part.children ? part.children.some(isSeen) : true)
    let isShown = false
    let last = 'nothing'
    const look = (part: any) => {
      if (!part.visible || !part.alpha) return
      const isIt = names(part).includes(wanted)
      // The first dialogs are no views: nothing else could be loaded when they came.
      const isDialog = part.getChildByName?.('yesBtn')
      if (isIt) isShown ||= isSeen(part)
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
