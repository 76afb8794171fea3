import { is } from '../../../framework/runtime/is'
import { registerGlobal } from '../../core/util/registerGlobal'
import { getPlatConstant, getPlatform } from './registry'

type Listener<T = unknown> = (answer: T) => void

interface UpdateManager {
  onCheckForUpdate(listener: Listener<{ hasUpdate: boolean }>): void
  onUpdateReady(listener: Listener): void
  onUpdateFailed(listener: Listener): void
  applyUpdate(): void
}

interface Host {
  getUpdateManager?(): UpdateManager
  showModal(options: {
    title: string
    content: string
    showCancel: false
    success: Listener<{ confirm: boolean }>
  }): void
}

const page = globalThis as Record<string, any>

/** New versions of a mini game are fetched by its host; the player only has to start again. */
export class WxUpDate {
  static hasUpDate = false
  static downloadDone = false
  private static _alert = false

  /** Tells the player once that there is a new version. */
  static updateAlert(): void {
    if (WxUpDate._alert) return
    WxUpDate._alert = true
    if (WxUpDate.hasUpDate && WxUpDate.downloadDone)
      tell('更新提示', '新版本已经准备好，重启应用体验最新功能', () =>
        host()?.getUpdateManager?.().applyUpdate(),
      )
    else tell('更新提示', '检测到有新版本，请重启游戏', () => getPlatform().exit())
  }

  /** For players whose game does not come up: everything is fetched anew. */
  static removeLocal(): void {
    if (!WxUpDate.isMiniGame()) {
      const back = getPlatConstant('backLoginScene')
      if (back) back()
      else location.reload()
    } else if (page.util_fs?.removeAll) {
      page.util_fs.removeAll()
      tell('提示', '重启游戏体验最新功能', () => getPlatform().exit())
    }
  }

  static isMiniGame(): boolean {
    return is.wx() || is.qqxyx() || is.baidu()
  }

  /** Under which name the host stands. */
  static getScope(): 'wx' | 'qq' | 'swan' | undefined {
    if (is.wx()) return 'wx'
    if (is.qqxyx()) return 'qq'
    return is.baidu() ? 'swan' : undefined
  }

  /** Follows what the host finds out about new versions. */
  static watch(): void {
    const updates = host()?.getUpdateManager?.()
    updates?.onCheckForUpdate(({ hasUpdate }) => {
      if (hasUpdate) WxUpDate.hasUpDate = true
    })
    updates?.onUpdateReady(() => {
      WxUpDate.downloadDone = true
    })
    updates?.onUpdateFailed((failure) => console.log('update failed', failure))
  }
}

function host(): Host | undefined {
  return page[WxUpDate.getScope() ?? '']
}

function tell(title: string, content: string, confirmed: () => unknown): void {
  const success = ({ confirm }: { confirm: boolean }) => confirm && confirmed()
  host()?.showModal({ title, content, showCancel: false, success })
}

registerGlobal('WxUpDate', WxUpDate)
