import type { DisplayObject } from '../../../engine/display/displayObject'
import type { Image } from '../../../engine/ui/image'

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

interface MapTip {
  tip1: { icon: Image; img_relationship: DisplayObject }
  runOnSkinLoad(fn: () => unknown): void
}

/** For a badge over somebody on the map: shows why they want to be visited. */
export function redTipIconUpdater(rule: { readonly redType: string }, tip: MapTip): () => void {
  return () =>
    tip.runOnSkinLoad(() => {
      const mark = marks.get(rule.redType)
      if (!mark) return
      const { icon, img_relationship: heart } = tip.tip1
      if (mark.icon) icon.source = mark.icon
      icon.visible = !mark.isLove
      heart.visible = !!mark.isLove
    })
}
