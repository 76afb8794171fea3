/*
 * Joins a token's table row with the player's record of it and remembers which tokens were seen.
 * Values from the row fall back to 0 or an empty text, and ownership and use come from the record.
 * The seen marks share one number in the player's settings, one bit per token. When the token list
 * changes, the marks of tokens no longer owned are cleared a frame later.
 */
import { callLater } from '../../../engine/time/frame'
import { cache } from '../../../framework/data/cache'
import { BaseModel } from '../../../framework/data/models/baseModel'
import { DataCenter } from '../../../framework/data/models/dataCenter'
import { ModelInfo } from '../../../framework/data/models/modelInfo'
import { getConfig } from '../../../framework/data/tables'
import { put } from '../../../framework/runtime/events'
import { getItemIcon } from '../../core/items/itemIcons'
import { getItemRow } from '../../core/items/itemTables'
import { getGameSetValue, setGameSetValue } from '../../core/player/gameSet'
import { registerGlobal } from '../../core/util/registerGlobal'
import type { TokenRecord } from '../../shared/growth/holdings'
import { FIRST_TOKEN } from '../../shared/growth/ids'
import type { TokenRow } from '../../shared/growth/rows/token'
import type { ItemRow } from '../../shared/tables'

const tokenRow = (id: number | string) => getConfig<TokenRow | null>('token_json', id)

/** The player's setting with a bit for each token that was seen. */
const SEEN = 'TokenVis'

/** A token; the one in use makes ultimates last longer and come more often. */
export class TokenItemModel extends BaseModel<TokenRecord | null, TokenRow | null> {
  static readonly info = new ModelInfo(
    'Token.getList',
    'cId',
    'cId as id',
    ['type', 'useType'],
    'l',
    tokenRow,
  )

  static getById(id: number): TokenItemModel | null {
    return DataCenter.get(TokenItemModel, 'id', id)
  }

  /** For previews: as if nobody owned it. */
  static create(id: number): TokenItemModel {
    const model = new TokenItemModel()
    model.c = tokenRow(id)
    return model
  }

  static getList(): TokenItemModel[] {
    return DataCenter.getList(TokenItemModel)
  }

  static getUseToken(): TokenItemModel | null {
    return TokenItemModel.getList().find(({ isUse }) => isUse) ?? null
  }

  /** Power that whole tokens save for each ultimate, in use or not. */
  static getJuexueReducePower(): number {
    // Only durability above 0 counts: with replies of 5 at du 0 and 8 at du 3 the sum is 8.
    return TokenItemModel.getList().reduce((sum, { du, c }) => sum + (du > 0 ? (c?.reply ?? 0) : 0), 0)
  }

  get cId(): number {
    return this.c?.id ?? 0
  }

  get itemC(): ItemRow | null {
    return getItemRow(this.cId)
  }

  get name(): string {
    return this.itemC?.name ?? ''
  }

  get icon(): string {
    return getItemIcon(this.cId)
  }

  get needLv(): number {
    return this.c?.needLv ?? 0
  }

  get type(): number {
    return this.c?.type ?? 0
  }

  get group(): number {
    return this.c?.group ?? 0
  }

  get time(): number {
    return this.c?.time ?? 0
  }

  get quality(): number {
    return this.c?.quality ?? 0
  }

  get duMax(): number {
    return this.c?.durable ?? 0
  }

  get isHas(): boolean {
    // A record is enough; a token whose durability has run out is still owned.
    return this.p !== null
  }

  get du(): number {
    return this.p?.du ?? 0
  }

  get isUse(): boolean {
    return this.p?.use === 1
  }

  isNew(): boolean {
    // A setting that was never written reads as no bits at all, so every token starts out as new.
    return !(getGameSetValue<number>(SEEN) & this.bit)
  }

  setIsNew(isNew: boolean): void {
    // Without a change nothing is written and no event goes out, so callers may repeat themselves
    // freely.
    if (isNew === this.isNew()) return
    const seen = getGameSetValue<number>(SEEN)
    // With seen at 5, the token of bit 2 makes it 7 when looked at, and 5 again when it becomes
    // new; other tokens keep their bits.
    setGameSetValue(SEEN, isNew ? seen & ~this.bit : seen | this.bit)
    // The id is part of the event's name, so a listener hears of one token only.
    put(`token_new_change_${this.cId}` as string)
  }

  private get bit(): number {
    // FIRST_TOKEN has bit 0, the next id bit 1. Shift counts wrap at 32, so only 32 ids in a row
    // have bits of their own.
    return 1 << (this.cId - FIRST_TOKEN)
  }
}
DataCenter.injectionModel(TokenItemModel)
registerGlobal('TokenItemModel', TokenItemModel)

// One that is won again is news again.
const forgetLost = () => {
  // Goes through the table rather than the player's records, since a lost token has no record left
  // to find it by.
  for (const id of Object.keys(getConfig('token_json') ?? {})) {
    const token = TokenItemModel.getById(Number(id))
    if (token && !token.isHas) token.setIsNew(true)
  }
}
// Models let go of their records in the next frame.
cache.onChange('Token.getList', () => callLater(forgetLost))
