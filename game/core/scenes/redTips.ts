import type { DisplayObject } from '../../../engine/display/displayObject'
import type { Image } from '../../../engine/ui/image'
import { RedPointManager } from '../../../framework/data/redPoint/redPointManager'
import type { RedRule } from '../../../framework/data/redPoint/redRule'
import type { Disposable } from '../../../framework/runtime/disposable'

interface Mark {
  icon?: string
  /** A heart in the icon's place. */
  isLove?: boolean
}

const marks = new Map<string, Mark>([
  ['task_fight', { icon: 'icon_renwu_zhuxian_2_png' }],
  ['task_info', { icon: 'icon_renwu_zhuxian_1_png' }],
  ['love', { isLove: true }],
  ['common', { icon: 'icon_gantanhao_png' }],
])

export interface MapTip {
  tip1: { icon: Image; img_relationship: DisplayObject; runOnSkinLoad(fn: () => unknown): void }
  runOnSkinLoad(fn: () => unknown): void
}

/** For a badge over somebody on the map: shows why they want to be visited. */
export function redTipIconUpdater(rule: { readonly redType: string }, tip: MapTip): () => void {
  const update = () => {
    const mark = marks.get(rule.redType)
    if (!mark) return
    const { icon, img_relationship: heart } = tip.tip1
    if (mark.icon) icon.source = mark.icon
    icon.visible = !mark.isLove
    heart.visible = !!mark.isLove
  }
  // The badge has a skin of its own.
  return () => tip.runOnSkinLoad(() => tip.tip1.runOnSkinLoad(update))
}

/** The same for as long as the rule of that name is followed. */
export function followRedTip(name: string, tip: MapTip): Disposable {
  const rule = RedPointManager.getRule(name) as (RedRule & { redType: string }) | null
  if (!rule) return { dispose() {} }
  const update = redTipIconUpdater(rule, tip)
  // It is called at once.
  rule.addCallback(update)
  return { dispose: () => rule.removeCallback(update) }
}

const followed = new WeakSet<RedRule>()
const nobody = () => {}

/** Whether that badge shows. A group knows nothing of its members until somebody follows it. */
export function isRed(name: string): boolean {
  const rule = RedPointManager.getRule(name)
  if (rule && !followed.has(rule)) {
    followed.add(rule)
    rule.addCallback(nobody)
  }
  return !!rule?.visible
}
