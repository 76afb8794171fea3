import { getCache } from '../../../framework/data/cache'
import { requestUrl } from '../../../framework/net/request'
import { readPath, types } from '../../../framework/runtime/objects'
import type { PlatformBase } from './platformBase'
import { type ShareEntry, type ShareRecord, WeixinParams, XiaoyouxiParams } from './shareParams'

type Fields = Record<string, any>

/** What can be shared, by occasion; `base` stands for every occasion without an entry of its own. */
type ShareData = Record<string, ShareEntry>

/** How the game configures its hosts: one record for each platform id. */
class BasePlatformParams {
  private shareData: ShareData | undefined
  private platform!: PlatformBase

  constructor(protected readonly platformParams: Fields) {}

  setPlatform(platform: PlatformBase): void {
    this.platform = platform
  }

  getParam(): Fields {
    return (this.platformParams[this.platform.name] ??= new XiaoyouxiParams())
  }

  hasParam(): boolean {
    return !!this.getParam()
  }

  /** The value at a dotted path in the platform's record; functions keep their record. */
  getValue(path: string): any {
    const record = this.getParam()
    const value = readPath(record, path)
    return typeof value === 'function' ? value.bind(record) : value
  }

  setShareData(data: ShareData): void {
    console.log('setShareData')
    this.shareData = data
  }

  /** Fetches the share data unless it is there. */
  async loadShareConf(url: string): Promise<ShareData | undefined> {
    if (this.shareData) return this.shareData
    this.shareData = await requestUrl(url, { mask: false })
    return undefined
  }

  getShareData(kind: string): ShareEntry | undefined {
    const data = this.shareData ?? getCache<ShareData | undefined>('User.getInfo', 'i.share')
    return data && (data[kind] ?? data.base)
  }
}

export class PlatformParams extends BasePlatformParams {
  constructor() {
    super({
      weixin: new WeixinParams(),
      rt: new WeixinParams(),
      zorbit: { getShareData: (_share: ShareRecord): undefined => undefined },
    })
  }

  /** Adds to the records, by platform id. What stands under `xyx` goes into every record of the call. */
  expand({ xyx, ...records }: Fields): this {
    for (const [id, record] of Object.entries(records)) {
      const own = xyx ? overlay(xyx, record) : record
      const known = this.platformParams[id]
      if (types.isObject(known) && types.isObject(own)) this.expandObject(known, own)
      else this.platformParams[id] = own
    }
    return this
  }

  /** Lays the source's fields over the target's, record by record. */
  expandObject(target: Fields, source: Fields): void {
    for (const [name, value] of Object.entries(source)) {
      if (types.isObject(target[name]) && types.isObject(value)) this.expandObject(target[name], value)
      else target[name] = value
    }
  }
}

/** Both records' fields in a new one; the upper record wins. */
function overlay(under: Fields, over: Fields): Fields {
  const both = { ...under }
  for (const [name, value] of Object.entries(over))
    both[name] = types.isObject(both[name]) && types.isObject(value) ? overlay(both[name], value) : value
  return both
}
