/*
 * Shows the correspondence with one person and lets the player choose an answer. Each cache change
 * leads to a redraw, which takes the thread from MailModel, works out the possible replies from
 * its last letter and sets the buttons. The first button opens the choice, and the two others send
 * the reply at their index. The message rows learn whose letters they draw from the static NpcId,
 * so that must be set before they are filled.
 */
import type { UIElement } from '../../../engine/ui/uiElement'
import { cache } from '../../../framework/data/cache'
import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Button } from '../../../framework/ui/widgets/button'
import { Item } from '../../../framework/ui/widgets/item'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import { singly } from '../../core/net/requests'
import { getUserField } from '../../core/player/userField'
import { timeStamp } from '../../core/time/timeTexts'
import { type HeadRecord, type HeadView, setHeadView } from '../../core/view/heads'
import { setForeignText } from '../../core/view/richText'
import { FateService } from '../../models/fateService'
import { MailModel } from '../../models/mailModel'
import { type LetterThread, NO_ANSWER } from '../../shared/letters'
import { closeOnSwitchOff } from '../../ui/views/closeOnSwitchOff'
import { setListData } from '../../ui/widgets/listData'
import { letterText } from './letterText'

const ANSWERED = 2

/** All letters between the player and one of the game's people, and what may be written back. */
export class NpcLetterView extends UIComponent {
  /** Whose letters stand there. */
  static NpcId = 0

  declare rect: UIElement
  declare list2: List
  declare btn_back: Button
  declare btn_back_1: Button
  declare btn_back_2: Button
  /** Ids of the words that the player can choose. */
  private replies: string[] = []
  /** How many letters there were when the buttons were last chosen: other news leave them as they are. */
  private letters = 0

  static show(npcId: number): NpcLetterView {
    // An open conversation is removed first, because NpcId is shared and a second view would
    // change whose letters the first one's rows believe they show.
    UI.remove(NpcLetterView)
    return UI.openBox(new NpcLetterView(npcId))
  }

  constructor(private readonly npcId: number) {
    super()
    NpcLetterView.NpcId = npcId
    this.skinName = 'NPCLetterMainSkin'
  }

  override onReady(): void {
    this.list2.itemRenderer = NpcLetterMessageRow
    cache.onCache(MailModel.CACHE, this.redraw, this, this.disposeArr)
    cache.onChange(MailModel.CACHE, this.redraw, this, this.disposeArr)
    this.disposeArr.push(closeOnSwitchOff('mail', this))
    this.tap(this.rect, () => UI.remove(this))
    this.tap(this.btn_back, this.offer, this)
    // Both reply buttons share this one guard. The id is read from replies at the time of the tap,
    // so it belongs to the latest redraw.
    const reply = singly((at: number) => MailModel.Instance.replyMsg(this.npcId, Number(this.replies[at])))
    this.tap(this.btn_back_1, () => reply(0))
    this.tap(this.btn_back_2, () => reply(1))
    this.redraw()
  }

  private redraw(): void {
    const { npcId } = this
    const thread = MailModel.Instance.getMsg(npcId)
    const last = thread?.info.at(-1)
    if (!last) return
    // Nothing can be chosen while the player's own letter is the last one, or once the thread
    // counts as answered.
    const isWaiting = last.sId !== npcId || thread!.status === ANSWERED
    // A nextId of '12|15' gives the replies ['12', '15']; a letter without an entry counts as
    // NO_ANSWER and gives none.
    const { nextId = NO_ANSWER } = FateService.Inst.getMsg(npcId, last.mId) ?? {}
    this.replies = isWaiting || nextId === NO_ANSWER ? [] : nextId.split('|')
    const { length } = thread!.info
    // The counter starts at 0 and a drawn thread has at least one letter, so the first redraw
    // always sets a state. Later, an update with the same number of letters does not close a
    // choice the player has just opened.
    if (length !== this.letters) this.currentState = isWaiting ? 'null' : 'normal'
    this.letters = length
    // The last letter of all asks for nothing.
    this.btn_back.visible = this.replies.length > 0
    // Only the first two replies have a button. With a single reply, the second button's label is
    // left alone.
    for (const [at, button] of [this.btn_back_1, this.btn_back_2].entries())
      if (this.replies[at]) button.label = letterText(npcId, this.replies[at])
    this.showLetters(thread!)
  }

  private offer(): void {
    // Two or more replies lead to 'back', a single one to 'back_2'. The letters are then set
    // again, so that the list is asked to stand at its bottom in the new state too.
    this.currentState = this.replies.length > 1 ? 'back' : 'back_2'
    const thread = MailModel.Instance.getMsg(this.npcId)
    if (thread) this.showLetters(thread)
  }

  private showLetters({ info }: LetterThread): void {
    setListData(this.list2, info, { smart: true, toBottom: true })
  }
}

class NpcLetterMessageRow extends Item {
  declare head: HeadView
  declare lbl_name: Label
  declare lbl_time: Label
  declare lbl_text: Label

  override onDataUpdate(letter: LetterThread['info'][number] | null): void {
    if (!letter) return
    const { NpcId } = NpcLetterView
    const npc = getConfig('npc_json', NpcId)
    const own = getUserField()
    const isNpcs = letter.sId === NpcId
    const name = tr(npc?.name ?? '')
    // The writer's name heads the letter, while the reader's goes into its text. A letter from the
    // other person therefore addresses the player, and the player's own addresses that person.
    const [writer, reader] = isNpcs ? [name, own.uNa] : [own.uNa, name]
    this.currentState = isNpcs ? 'npc' : 'me'
    setHeadView(this.head, (isNpcs ? npc : own) as HeadRecord)
    setForeignText(this.lbl_name, writer)
    this.lbl_time.text = timeStamp(letter.ts, 'DAY')
    setForeignText(this.lbl_text, MailModel.formatMsgDesc(letterText(NpcId, letter.mId), reader))
  }
}
