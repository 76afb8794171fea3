import { partOf } from '../../../engine/ui/partOf'
import { display } from '../../../framework/runtime/display'
import type { UIComponent } from '../../../framework/ui/uiComponent'
import { design } from './design'
import { applySafeArea } from './safeArea'

interface Background {
  left: number
  right: number
  top: number
  bottom: number
}

type MaybeBackground = Background | null | undefined

/** Takes a background in a view that is scaled to fit out to the real edges of the screen. */
export function stretchFullWidth(background: MaybeBackground): void {
  if (!background) return
  const scale = display.stageH / design.height
  const margin = (display.stageW - design.width * scale) / 2
  if (margin > 0) background.left = background.right = -margin / scale
  else if (!Number.isNaN(background.left)) background.left = background.right = 0
}

/** The same, and up and down beyond the safe area. */
export function stretchBackground(background: MaybeBackground): void {
  stretchFullWidth(background)
  applySafeArea(background)
}

/** Every full-screen picture of a feature passes here. The game's own ones fit as they are. */
export function fitBackground(_picture: unknown): void {}

/** Stretches a view's `commonBg` and those numbered from 2 to 10 that follow without a gap. */
export function adaptCommonBg(view: UIComponent): void {
  view.runOnSkinLoad(() => {
    const first = partOf<MaybeBackground>(view, 'commonBg')
    if (!first) return
    stretchFullWidth(first)
    for (let i = 2; i <= 10; i++) {
      const next = partOf<MaybeBackground>(view, `commonBg${i}`)
      if (!next) return
      stretchFullWidth(next)
    }
  })
}
