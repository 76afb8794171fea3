/*
 * Lists the player's own duels in a box, newest first, with a way to challenge each opponent. The
 * entries are fetched before the box is made and handed to onReady, and the box keeps working on
 * that same array. Each item turns its entry into a state, a text and a head.
 */
import { TouchEvent } from '../../../../engine/display/touch'
import type { Group } from '../../../../engine/ui/group'
import { tr } from '../../../../framework/data/locale'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Button } from '../../../../framework/ui/widgets/button'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { OpenModule } from '../../../core/openers/openModule'
import { timestampFormat } from '../../../core/time/timeTexts'
import { addDisposableListener } from '../../../core/util/disposables'
import { type HeadRecord, type HeadView, setHeadView } from '../../../core/view/heads'
import { escapeMarkup, setHtmlText } from '../../../core/view/richText'
import type { ArenaEntry } from '../../../shared/arena'
import { UIOpen } from '../../../ui/views/uiOpen'
import { setListData } from '../../../ui/widgets/listData'
import { ArenaChallenge } from '../search/arenaChallenge'
import { isInArena, onArenaInfoChange } from '../state'
import { entryKey, getArenaPersonLogs, newestFirst } from './arenaLogs'

/** The player's own duels, most of them with visitors who found him away. */
export class ArenaPersonLogBox extends UIComponent {
  declare list: List
  declare grp_no: Group

  static async show(): Promise<void> {
    const entries = await getArenaPersonLogs()
    // The player can have left the arena while the request was under way, so that is asked after
    // the wait. An undefined reply opens nothing, but an empty list does open the box.
    if (entries && isInArena()) UIOpen.openBox(new ArenaPersonLogBox(), entries)
  }

  constructor() {
    super()
    this.skinName = 'HuashanFightRecordSkin'
  }

  override onReady(entries: ArenaEntry[]): void {
    this.list.itemRenderer = ArenaPersonLogItem
    // Redraws the entries the box was opened with; it does not fetch. newestFirst returns a sorted
    // copy, so the cached order stays oldest first, on which the next request for later entries
    // relies.
    const refresh = () => setListData(this.list, newestFirst(entries))
    this.grp_no.visible = !entries.length
    this.disposeArr.push(onArenaInfoChange(refresh))
    refresh()
  }
}

/**
 * A loss gets one minus sign whichever way it is given: 5 and -5 both become -5.
 */
const signed = (points: number) => (points >= 0 ? `-${points}` : String(points))

class ArenaPersonLogItem extends Item {
  declare head: HeadView
  declare lbl_desc: Label
  declare lbl_time: Label
  declare btn_fight: Button

  override onReady(): void {
    // Looked up at each tap, because the item may by then show another entry.
    const entry = () => this.data as ArenaEntry
    this.tap(this.btn_fight, () => ArenaChallenge.challenge(entry().uId, entry().name))
    this.disposeArr.push(
      addDisposableListener(this.head, TouchEvent.TAP, () => void OpenModule.openMyInfo(entry().uId)),
    )
  }

  override onDataUpdate(entry: ArenaEntry | null): void {
    if (!entry) return
    const { name, add = 0, sub = 0, time, win } = entry
    this.currentState = win ? 'win' : 'lose'
    // The name is put into a text that is read as markup, so it is escaped first.
    const about = { name: escapeMarkup(name), add: `+${add}`, sub: signed(sub) }
    // A lost duel in which the player was the one to attack takes arena@infoKill2.
    setHtmlText(this.lbl_desc, tr(entryKey(entry), about))
    this.lbl_time.text = timestampFormat(time)
    setHeadView(this.head, entry as unknown as HeadRecord)
  }
}
