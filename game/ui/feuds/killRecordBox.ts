/*
 * Fetches the records of who killed the player, opens a box with them, and writes each as one line
 * of rich text. The reply's list and the choice of wording go together from the request to the box
 * and on into each row's data, so a row needs nothing but what it is given.
 */
import type { Group } from '../../../engine/ui/group'
import { cache } from '../../../framework/data/cache'
import { tr } from '../../../framework/data/locale'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Button } from '../../../framework/ui/widgets/button'
import { Item } from '../../../framework/ui/widgets/item'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import { isReply, mergedRequest } from '../../core/net/requests'
import { timestampFormat } from '../../core/time/timeTexts'
import { setShownInLayout } from '../../core/view/layout'
import { escapeMarkup, getRichTextParser } from '../../core/view/richText'
import { formatSystemParam } from '../../models/chat/systemMessage'
import type { AwardRow } from '../../shared/tables'
import { UIOpen } from '../views/uiOpen'
import { setListData } from '../widgets/listData'
import type { Words } from './huntRow'

/** A death of the player's by another one. */
interface KillRecord {
  time: number
  kill_name: string
  /** How often it has been this one. */
  kill: number
  lose?: AwardRow[]
}

/** Who killed the player, and what he lost by it. The latest stands first. */
export class KillRecordBox extends UIComponent {
  declare list: List
  declare grp_no: Group

  static async show(words: Words = 'newfriend'): Promise<void> {
    const reply = await mergedRequest('uem.a')
    // Looked up after the wait, so a box that was opened in the meantime counts too. Without a
    // proper reply nothing opens.
    if (isReply(reply) && !UI.hasUIComponent(KillRecordBox))
      UIOpen.openBox(new KillRecordBox(), reply.l, words)
  }

  constructor() {
    super()
    this.skinName = 'NewFriendKillSkin'
  }

  override onReady(records: KillRecord[], words: Words): void {
    this.list.itemRenderer = KillRecordRow
    // Turns a copy round and leaves the reply's own array as it was: first, second, third become
    // third, second, first.
    const rows = records.toReversed().map((record) => ({ record, words }))
    const show = () => setListData(this.list, rows)
    this.grp_no.visible = !rows.length
    show()
    // A change only sets the same rows into the list anew; the records stay those of the reply.
    cache.onChange('Enemy.getList', show, null, this.disposeArr)
  }
}

export class KillRecordRow extends Item {
  declare lbl_desc: Label
  declare btn_enemy: Button

  override onDataUpdate(data: { record: KillRecord; words: Words } | null): void {
    if (!data) return
    const { record, words } = data
    const { parser } = getRichTextParser()
    // The name is escaped because the parser reads the whole text as markup: signs in a name would
    // otherwise count as tags.
    const what = parser(
      tr(`${words}@record`, {
        time: timestampFormat(record.time),
        name: escapeMarkup(record.kill_name),
        count: record.kill,
      }),
    )
    // A missing list and an empty one both give an empty text, and the sentence about the loss
    // falls away.
    const lost = record.lose?.length ? formatSystemParam('lose', { awd: record.lose }) : ''
    const loss = lost ? parser(tr(`${words}@recordReward`, { parem: lost })) : []
    for (const { style } of loss) if (style) Object.assign(style, { stroke: 0.5, strokeColor: 0 })
    // The full stop is added here, so it closes the line with or without a loss.
    this.lbl_desc.textFlow = [...what, ...loss, { text: '。' }]
    setShownInLayout(this.btn_enemy, false)
  }
}
