import { ports } from '../../../framework/net/ports'
import { RotationBehavior } from '../../../framework/ui/behaviors/rotationBehavior'
import { type ConfirmDialog, confirm } from '../../../framework/ui/confirm'
import { nameTable } from '../../../framework/ui/nameTable'
import { tooltip } from '../../../framework/ui/tooltip'
import { UI } from '../../../framework/ui/ui'
import { ComponentType, type UIComponent } from '../../../framework/ui/uiComponent'
import { type Answer, type ConfirmOptions, type Screens, screens } from '../../core/session/ports'
import { lockTouchBriefly } from '../../ui/views/touchLock'
import { UIOpen } from '../../ui/views/uiOpen'

/** What the toolkit has no view for. */
export interface OwnScreens {
  showLock: Screens['showLock']
  hideLock: Screens['hideLock']
  /** The platform adapter's dialog; it may change with the adapter, so it is looked up at each call. */
  platformConfirm?(options: ConfirmOptions): Promise<Answer>
}

/** Gives the sessions and the network their dialogs, messages and loading view. Called once at start. */
export function connectScreens(own: OwnScreens): void {
  Object.assign(screens, {
    confirm,
    platformConfirm: confirm,
    tooltip,
    closeConfirm,
    isOpen: (name) => UI.hasUIComponent(name),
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

function closeAll(): void {
  UI.remove('GuideClickView')
  nameTable.clear()
  UI.clearBox()
  for (const type of [ComponentType.Panel, ComponentType.Menu, ComponentType.Scene]) UI.remove(type)
}
