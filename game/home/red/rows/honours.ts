/*
 * Lights the badges for titles and tokens by asking their models; titles share one row, while
 * tokens get a row for each id.
 */
import type { EventName } from '../../../../framework/runtime/events'
import { TitleModel } from '../../../models/title/titleModel'
import { TokenItemModel } from '../../../models/token/tokenItemModel'
import { FunKey } from '../../../shared/funKey'
import type { RedRow } from '../redRow'

/** Titles and tokens that the player has not looked at yet. */

export const TitleRed: RedRow = {
  feature: 'info',
  fun: FunKey.title,
  hears: ['Title.getList', 'title_red_change'],
  later: true,
  test: () => TitleModel.getList().some(({ isRed }) => isRed),
}

/**
 * The event name carries the id, so a change to one token does not make the rows of the others
 * test again.
 */
export const TokenNewRed = (id: number): RedRow => ({
  feature: 'token',
  fun: FunKey.lingpai,
  hears: ['Token.getList', `token_new_change_${id}` as EventName],
  later: true,
  test: () => {
    const token = TokenItemModel.getById(id)
    return !!token?.isHas && token.isNew()
  },
})
