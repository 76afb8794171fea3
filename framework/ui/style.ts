import type { SkinClass } from '../../engine/ui/skin'
import type { ShowAnimation } from './uiComponent'

export interface TooltipStyle {
  skinName: string | SkinClass
  textColor: number
  /** One tooltip that takes the newest text, in place of a stack. */
  onlyOne?: boolean
  effectFun?: () => void
}

/** The game's looks and motions. Everything is read at the moment of use: replace an entry and the next view has it. */
export const style = {
  animation: {
    button: undefined as ShowAnimation | undefined,
    box: undefined as ShowAnimation | undefined,
    panel: undefined as ShowAnimation | undefined,
    scene: undefined as ShowAnimation | undefined,
    tooltip: undefined as ShowAnimation | undefined,
  },
  button: {
    tapLight: undefined as boolean | undefined,
  },
  confirm: {
    skinName: 'ConfirmSkin' as string | SkinClass,
    yes: '确定',
    no: '取消',
    defaultShowClose: true,
    title: '温馨提示',
  },
  tooltip: {
    skinName: 'TooltipSkin',
    textColor: 0xffffff,
    onlyOne: false,
  } as TooltipStyle,
}
