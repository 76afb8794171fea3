import type { Label } from '../../../engine/text/label'
import type { ProgressBar } from '../../../engine/ui/controls'
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import { tr } from '../../../framework/data/locale'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import { loginBackground, loginLogo, showHealthAdvisory } from './loginArt'
import { isUpdateDone, nativeUpdateProgress } from './nativeUpdate'

const megabytes = (bytes: number): string => (bytes / 1024 / 1024).toFixed(2)

/** How far the app shell is with the game's files. It closes by itself. */
export class HotUpdateView extends UIComponent {
  declare bg: Image
  declare logo: Image
  declare commonBg2: Group
  declare copyrightText: Label
  declare grp_loading: Group
  declare progress: ProgressBar
  declare lbl_tip_1: Label
  declare lbl_tip_2: Label
  private finish!: () => void
  /** Settles when every file is done or has failed. */
  readonly promise = new Promise<void>((resolve) => {
    this.finish = resolve
  })

  constructor() {
    super()
    this.skinName = 'HotUpdateSkin'
  }

  override onReady(): void {
    this.bg.source = loginBackground(false)
    this.logo.source = loginLogo()
    this.grp_loading.visible = false
    showHealthAdvisory(this)
    this.on('nativeUpdateResProgress', this.refresh, this)
    this.refresh()
  }

  private refresh(): void {
    const told = nativeUpdateProgress()
    if (!told) return
    this.grp_loading.visible = true
    this.progress.maximum = told.totalSize
    this.progress.value = told.doneSize
    this.lbl_tip_1.text = tr('common@update1', { now: told.doneFileNum, max: told.totalFileNum })
    this.lbl_tip_2.text = tr('common@update2', {
      now: megabytes(told.doneSize),
      max: megabytes(told.totalSize),
    })
    if (!isUpdateDone(told)) return
    this.finish()
    UI.remove(this)
  }
}
