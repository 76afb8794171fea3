/*
 * Builds what is handed to a host when the player shares, and the options for the host's own
 * buttons. For mini games a record is looked up by its type, merged with the caller's fields and
 * finished with a query that tells who shared and from which game version. Subclasses change
 * single steps of that path: what a type without an entry yields, and what a finished record must
 * have. The class for pages inside a messenger goes its own way and builds a link instead of a
 * query.
 */
import { resources } from '../../../engine/resource/resourceManager'
import { getCache } from '../../../framework/data/cache'
import { res } from '../../../framework/data/resConfig'
import { put } from '../../../framework/runtime/events'
import { objects } from '../../../framework/runtime/objects'
import { getOption } from '../../../framework/runtime/options'
import { randomItem } from '../../core/util/lists'
import { getPlatform } from './registry'

/** Everything but these fields goes to the host as it is. */
export interface ShareRecord {
  /** The occasion, which selects texts and picture. */
  type?: string
  /** A resource or an address. */
  imageUrl?: string
  query?: string | Record<string, unknown>
  shareid?: string | number
  [field: string]: unknown
}

/** Of several records one is taken at random. */
export type ShareEntry = ShareRecord | ShareRecord[]

/**
 * The picture may be a resource name or an address, as getButtonOptions sends it through
 * imageAddress.
 */
interface ButtonStyle {
  image: string
  width: number
  height: number
  left: number
  top: number
}

type StyleFunction = () => ButtonStyle | undefined

const isAddress = (source: string) => /^https?:/i.test(source)

/**
 * An address, or a name the resource manager has no entry for, comes back unchanged; a known name
 * becomes the entry's root and url joined.
 */
function imageAddress(source: string): string {
  const entry = isAddress(source) ? undefined : resources.getEntry(source)
  return entry ? entry.root + entry.url : source
}

/** What the menu shares when nothing was set for it. */
class DefaultShareInfo {
  private standard: ShareRecord | undefined
  private current: ShareRecord | undefined

  init(share: ShareRecord): void {
    this.standard = share
  }

  setInfo(share: ShareRecord): void {
    this.current = share
  }

  /**
   * What setInfo stored wins over the record from init, which stays in place as the fallback.
   */
  getInfo(): ShareRecord | undefined {
    return this.current ?? this.standard
  }
}

const defaultShareInfo = new DefaultShareInfo()

/** What all mini-game runtimes need to know of the game. */
export class XiaoyouxiParams {
  showShareMenu = true
  withShareTicket = true
  payment = {
    env: 0,
    offerId: 0,
    balanceRoute: 'Pay.miGetBalanceInfo',
    orderRoute: 'Pay.miPlaceOrder',
  }
  /**
   * One object for the whole module: what is set through one instance shows in all others, those
   * of the subclasses included.
   */
  getActiveShareInfo = defaultShareInfo
  /**
   * Until a game replaces these two functions they yield no style, and making the button throws.
   */
  getUserInfoButtonStyle: StyleFunction = () => undefined
  getOpenSettingButtonStyle: StyleFunction = () => undefined

  getButtonOptions(getStyle?: StyleFunction) {
    if (!getStyle) throw new Error('styleFun方法不能为空')
    const look = getStyle()
    if (!look) throw new Error('style样式为空')
    const { image, width, height, left, top } = look
    return {
      type: 'image',
      image: imageAddress(image),
      lang: 'zh_CN',
      style: { width, height, left, top },
    }
  }

  createUserInfoButton(): any {
    return host().createUserInfoButton(this.getButtonOptions(this.getUserInfoButtonStyle))
  }

  createOpenSettingButton(): any {
    return host().createOpenSettingButton(this.getButtonOptions(this.getOpenSettingButtonStyle))
  }

  /** What is shared from the host's own menu; without an answer the host decides. */
  onShareAppMessage(): ShareRecord | undefined {
    put('onShareAppMessage')
    const active = this.getShareData({ type: 'active' })
    if (active) return active
    const info = this.getActiveShareInfo?.getInfo()
    return info && this.getShareData(info)
  }

  /**
   * The type only selects the entry and is not part of the result. For a type with no entry
   * withoutEntry decides, and finish does not run.
   */
  getShareData({ type, ...rest }: ShareRecord): ShareRecord | undefined {
    const known = type && getPlatform().params?.getShareData(type)
    if (type && !known) return this.withoutEntry(rest)
    const entry = Array.isArray(known) ? randomItem(known) : known
    // The caller's fields win: an entry with title A and a picture, asked for with title B, gives
    // title B and the entry's picture.
    return this.finish({ ...(entry || {}), ...rest })
  }

  protected withoutEntry(rest: ShareRecord): ShareRecord | undefined {
    return rest
  }

  /**
   * Brings the query, string or object, into one form, adds the fields and writes it back as a
   * string. A query of a=1 shared by player 7 in version 2 carries a, sharefrom=7 and
   * gameVersion=2.
   */
  protected finish(share: ShareRecord): ShareRecord {
    const { imageUrl, shareid } = share
    // An object is copied first, since the lines below write into it and entries are used again
    // for later shares.
    const query = typeof share.query === 'string' ? objects.query2obj(share.query) : { ...share.query }
    const fields: Record<string, unknown> = query
    // The menu can be used before anybody has logged in.
    const player = getCache('User.getInfo', 'i.id') ?? getCache('User.getInfo', 'i.uId')
    if (player) fields.sharefrom = player
    const version = getOption('gameVersion')
    if (version) fields.gameVersion = version
    if (shareid) fields.shareid = shareid
    return {
      ...share,
      query: objects.obj2query(fields),
      ...(imageUrl && { imageUrl: imageAddress(imageUrl) }),
    }
  }
}

export class QQMiniParams extends XiaoyouxiParams {}

export class BaiduParams extends XiaoyouxiParams {
  /**
   * Having no result here lets onShareAppMessage go on to the menu's own record.
   */
  protected override withoutEntry(): undefined {
    return undefined
  }

  protected override finish(share: ShareRecord): ShareRecord {
    // Checked here because the inherited step lets a record without a picture pass.
    if (!share.imageUrl) throw new Error('分享必须要转入合法的imageUrl')
    return super.finish(share)
  }
}

/** For the game as a page inside a messenger. */
export class WeixinParams {
  /**
   * Takes the picture out under imageUrl and returns it as imgUrl; the query ends up in the link
   * but also stays among the returned fields.
   */
  async getShareData({ imageUrl, ...share }: ShareRecord): Promise<ShareRecord> {
    let link = getCache<string>('User.getInfo', 'i.gameUrl')
    if (share.query) {
      const query = typeof share.query === 'string' ? share.query : objects.obj2query(share.query)
      // A query of a=1 is joined with & when the game's address already has a question mark,
      // otherwise with one.
      link += (link.includes('?') ? '&' : '?') + query
    }
    // Only a resource gets the root address in front; a full address stays as it is.
    const imgUrl = imageUrl && (isAddress(imageUrl) ? imageUrl : res.getRootUrl() + imageAddress(imageUrl))
    return { ...share, link, imgUrl }
  }
}

/**
 * Looked up at each call, so a global that is set after this module was loaded is still found.
 */
function host(): any {
  return (globalThis as { wx?: unknown }).wx
}
