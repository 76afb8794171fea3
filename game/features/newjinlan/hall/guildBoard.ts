/*
 * Fills the hall's board from the shared JinLanModel, in pieces that can be refreshed apart: name,
 * notice and flag, then level and experience, then the number of members. Nothing here listens for
 * changes; the caller calls again. The edit mark is placed later than the text, because its
 * position depends on the last line.
 */
import type { ProgressBar } from '../../../../engine/ui/controls'
import type { Image } from '../../../../engine/ui/image'
import { tr } from '../../../../framework/data/locale'
import type { Disposable } from '../../../../framework/runtime/disposable'
import { singleton } from '../../../../framework/runtime/singleton'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { callLaterTwice } from '../../../core/view/delays'
import { setGuildFlag } from '../../../core/view/guildFlag'
import { setForeignText } from '../../../core/view/richText'
import { JinLanModel } from '../../../models/guild/jinLanModel'
import { showGuildExp } from '../guildExp'

/** What hangs in the hall: the guild's name and flag, how far it is, and what its leaders want said. */
export interface GuildBoard {
  lbl_guildname: Label
  img_flag: Image
  lbl_level: Label
  pro_jingyan: ProgressBar
  lbl_num: Label
  lbl_des: Label
  /** Beside the last word, for those who may write another notice. */
  img_bianji: Image
}

/**
 * The caller owns what is returned and disposes it before showing again or closing, which calls
 * off a placement still pending.
 */
export function showGuild(board: GuildBoard): Disposable {
  const guild = singleton(JinLanModel)
  const { name, notice, icon } = guild.p
  setForeignText(board.lbl_guildname, name)
  setForeignText(board.lbl_des, notice || tr('main@declaration'))
  setGuildFlag(board.img_flag, icon)
  board.img_bianji.visible = guild.isManager()
  // Once the text is laid out.
  return callLaterTwice(() => placeMark(board))
}

function placeMark({ lbl_des: notice, img_bianji: mark }: GuildBoard): void {
  // A notice without lines gives zeros.
  const { width = 0, height = 0 } = notice.getLines().at(-1) ?? {}
  mark.x = notice.x + width
  mark.y = notice.y + notice.textHeight - height + (height - mark.height) / 2
}

export function showProgress(board: GuildBoard): void {
  const { lv } = singleton(JinLanModel).p
  showGuildExp({ lbl_level: board.lbl_level, progress_exp: board.pro_jingyan })
  // Must follow showGuildExp, which has just written the bare number into this label.
  board.lbl_level.text = tr('main@lv', { lv })
  showMembers(board)
}

export function showMembers({ lbl_num }: GuildBoard): void {
  const { mNum: has, mMaxNum: max } = singleton(JinLanModel).p
  lbl_num.text = tr('jinlan@havaNum', { has, max })
}
