import { ports } from '../../../framework/net/ports'
import { RotationBehavior } from '../../../framework/ui/behaviors/rotationBehavior'
import type { ConfirmDialog } from '../../../framework/ui/confirm'
import { nameTable } from '../../../framework/ui/nameTable'
import { tooltip } from '../../../framework/ui/tooltip'
import { UI } from '../../../framework/ui/ui'
import { ComponentType, type UIComponent } from '../../../framework/ui/uiComponent'
import { type Answer, type ConfirmOptions, type Screens, screens } from '../../core/session/screens'
import { ask } from '../../ui/views/confirms'
import { lockTouchBriefly } from '../../ui/views/touchLock'
import { UIOpen } from '../../ui/views/uiOpen'
import { tellSuccess } from '../../ui/widgets/tellSuccess'

/** What the toolkit has no view for. */
interface OwnScreens {
  showLock: Screens['showLock']
  hideLock: Screens['hideLock']
  /** The platform adapter's dialog; it may change with the adapter, so it is looked up at each call. */
  platformConfirm?(options: ConfirmOptions): Promise<Answer>
}

/** Gives the sessions and the network their dialogs, messages and loading view. Called once at start. */
export function connectScreens(own: OwnScreens): void {
  Object.assign(screens, {
    confirm: ask,
    platformConfirm: ask,
    tooltip,
    tellSuccess,
    closeConfirm,
    isOpen: (name) => UI.hasUIComponent(name),
    isVisible: (name) => !!UI.getUIComponent(name)?.visible,
    closeAll,
    openBox: (view) => UIOpen.openBox(view as UIComponent),
    clearBoxes: () => UI.clearBox(),
    lockTouchBriefly,
    ...own,
  } satisfies Screens)
  ports.showTooltip = tooltip
  ports.animateMask = (view) => {
    ;(view as unknown as UIComponent).addBehavior(new RotationBehavior('loadingShape', 1000))
  }
}

function closeConfirm(options?: ConfirmOptions): void {
  for (const dialog of UI.getUIComponentAll<ConfirmDialog>('ConfirmSkin'))
    if (!options || dialog.options === options) UI.remove(dialog)
}

const { Box, Panel, Menu, Scene } = ComponentType
/** Boxes that follow boxes end sooner; a view that always opened another would never let the player go. */
const mostRounds = 20

function closeAll(): void {
  UI.remove('GuideClickView')
  nameTable.clear()
  UI.forgetQueues()
  for (let round = 0; round < mostRounds; round++) {
    // What still fades out may ask about the player, whom nobody knows in a moment.
    UI.finishLeaving()
    const open = [Box, Panel, Menu, Scene].flatMap((type) => UI.getUIComponentAll<UIComponent>(type))
    if (!open.length) return
    for (const view of open) {
      // What a view does at its end must happen now, not over the next login.
      view.setAnimation(null)
      UI.remove(view)
    }
  }
}
