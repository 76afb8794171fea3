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
  private readonly callbackMap = new Map<string, { resolve?: (answer: string) => void }>()
  /** The last question of each name, until it is answered. */
  private readonly asked = new Map<string, Promise<string>>()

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

  /** The answer does not say which question it belongs to, so those of one name are asked one after the other. */
  override getInfo(name: string, argument: unknown = ''): Promise<string> {
    const ask = async () => {
      const answer = new Promise<string>((resolve) => this.regCallback(name, resolve))
      externalInterface.call(name, textOf(argument))
      return answer
    }
    const before = this.asked.get(name)
    const answer = (before ? before.then(ask) : ask()).finally(() => {
      if (this.asked.get(name) === answer) this.asked.delete(name)
    })
    this.asked.set(name, answer)
    return answer
  }

  regCallback(name: string, resolve: (answer: string) => void): void {
    if (!this.callbackMap.has(name)) this.addCallback(name)
    this.callbackMap.get(name)!.resolve = resolve
  }

  /** The shell answers through a callback of the same name with "Done". */
  addCallback(name: string): void {
    const waiter: { resolve?: (answer: string) => void } = {}
    this.callbackMap.set(name, waiter)
    externalInterface.addCallback(`${name}Done`, (answer) => {
      const { resolve } = waiter
      if (!resolve) return
      waiter.resolve = undefined
      this.nativeData[name] = answer
      resolve(answer)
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
