import { externalInterface } from '../../../engine/host/capabilities'
import { is } from '../../../framework/runtime/is'
import { getOption } from '../../../framework/runtime/options'
import { deployment } from '../config/deployment'
import { onBackPressed } from './backKey'
import { PlatformBase } from './platformBase'
import type { PlatformParams } from './platformParams'
import { reloadConfirm } from './registry'

/** Which rows of a table belong to which edition. */
const rowsOf: Record<string, number> = { peltra: 0, nuvahk: 1 }

const textOf = (argument: unknown): string =>
  typeof argument === 'string' ? argument : JSON.stringify(argument)

/** The base of all editions that may run in the maker's app shell. On the plain web there is nobody at the other end. */
export class NativePlatform extends PlatformBase {
  /** The shell's latest answer to each question. */
  readonly nativeData: Record<string, string> = {}
  private readonly waiting = new Map<string, ((answer: string) => void)[]>()

  constructor() {
    super()
    this.setConstants()
  }

  /** Constants that are asked for before `init`. */
  setConstants(): void {}

  override async init(params: PlatformParams): Promise<unknown> {
    super.init(params)
    this.regComponent('reload', { support: true, reload: () => this.reload(), confirm: reloadConfirm })
    this.setConstant('duihuanma', () => this.supportDuihuanma())
    this.setConstant('locate', () => this.supportLocate())
    externalInterface.addCallback('onBackPressed', onBackPressed)
    return undefined
  }

  /** The settings offer other languages. */
  supportLocate(): boolean {
    return false
  }

  /** The game takes redeem codes. */
  supportDuihuanma(): boolean {
    return true
  }

  override enumNum(): number {
    return rowsOf[getOption('confPlatform')] ?? 0
  }

  override call(name: string, argument: unknown = ''): void {
    externalInterface.call(name, textOf(argument))
  }

  /** The shell answers through a callback of the same name with "Done"; all who asked meanwhile get that answer. */
  override getInfo(name: string, argument: unknown = ''): Promise<string> {
    return new Promise((resolve) => {
      this.regCallback(name, resolve)
      externalInterface.call(name, textOf(argument))
    })
  }

  regCallback(name: string, resolve: (answer: string) => void): void {
    if (!this.waiting.has(name)) this.addCallback(name)
    this.waiting.get(name)!.push(resolve)
  }

  addCallback(name: string): void {
    this.waiting.set(name, [])
    externalInterface.addCallback(`${name}Done`, (answer) => {
      const waiters = this.waiting.get(name)!.splice(0)
      if (waiters.length) this.nativeData[name] = answer
      for (const resolve of waiters) resolve(answer)
    })
  }

  private reload(): void {
    if (is.wx() || is.qqxyx() || is.baidu()) {
      this.exit()
      return
    }
    this.getConstant('doPlugin')?.('showLoading')
    const target = reloadTarget()
    if (target) location.href = target
    else location.reload()
  }
}

/** The account editions add nothing of their own. */
export class AccountPlatform extends NativePlatform {}

/** Launch options come with a link that anybody may have written, so only known pages count. */
function reloadTarget(): string | undefined {
  const text = getOption('testLocate') ? deployment.testPage : decode(getOption('shortUrl') ?? '')
  if (!text || !URL.canParse(text)) return undefined
  const { protocol, origin, href } = new URL(text)
  const isKnown = origin === location.origin || deployment.gamePages.includes(origin)
  return /^https?:$/.test(protocol) && isKnown ? href : undefined
}

function decode(text: string): string {
  try {
    return decodeURIComponent(text)
  } catch {
    return ''
  }
}
