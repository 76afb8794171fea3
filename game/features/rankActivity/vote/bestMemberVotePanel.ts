/*
 * Shows the members of a guild in order of votes and lets the player vote for one of them. The
 * list is asked for before the box opens, and the model is put into the session, from where the
 * items read it. An item that has voted puts an event, upon which the panel asks again and
 * redraws. The panel's countdown does the same when the competition ends. On exit the session
 * value is cleared and answers still on their way are made stale.
 */
import { TouchEvent } from '../../../../engine/display/touch'
import type { Group } from '../../../../engine/ui/group'
import { tr } from '../../../../framework/data/locale'
import { put } from '../../../../framework/runtime/events'
import { tooltipTR } from '../../../../framework/ui/tooltip'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Button } from '../../../../framework/ui/widgets/button'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { paidRequest } from '../../../core/net/payments'
import { isReply, singly, socketRequest } from '../../../core/net/requests'
import { getUserField } from '../../../core/player/userField'
import { screens } from '../../../core/session/screens'
import { getSessionValue, setSessionValue } from '../../../core/session/sessionValues'
import { Countdown } from '../../../core/time/countdown'
import { timeMask } from '../../../core/time/timeTexts'
import { addDisposableListener } from '../../../core/util/disposables'
import { disposeNull } from '../../../core/view/delays'
import { type HeadRecord, type HeadView, setHeadView } from '../../../core/view/heads'
import { escapeMarkup, setForeignText } from '../../../core/view/richText'
import { type RushTopModel, RushTopState } from '../../../models/rushTop/rushTopModel'
import { UIOpen } from '../../../ui/views/uiOpen'
import { setEnabled } from '../../../ui/widgets/greyed'
import { setListData } from '../../../ui/widgets/listData'

interface Member {
  uId: number
  name: string
  score: number
  voteNum: number
  fp: number
}

/**
 * Votes a player has in one competition; the label shows what is left of them.
 */
const VOTES = 1

/**
 * Both the vote buttons and the countdown depend on this one state.
 */
const isOpen = ({ state }: RushTopModel) => state === RushTopState.noReceive

/**
 * Used for opening as well as for refreshing, so both get their members in the same form.
 */
const ask = (type: string, guild: number) => socketRequest('ac.pk', { type, guild, self: 1 })

/** Members of a guild choose the best of them, as long as it competes. */
export class BestMemberVotePanel extends UIComponent {
  declare btn_help: Button
  declare grp_tips: Group
  declare lbl_time: Label
  declare lbl_num: Label
  declare list: List
  private countdown: Countdown | null = null
  /** Rises with every question, so that an older answer does not win. */
  private asked = 0

  static async show(guildId: number, model: RushTopModel): Promise<void> {
    const reply = await ask(model.id, guildId)
    if (!isReply(reply)) return
    // Must come before the box opens, since items without a model in the session draw nothing.
    setSessionValue('rushtop_data', model)
    UIOpen.openBox(new BestMemberVotePanel(guildId, model), reply.l)
  }

  constructor(
    private readonly guildId: number,
    private readonly model: RushTopModel,
  ) {
    super()
    this.skinName = 'PanelBestmemberSkin'
  }

  override onReady(members: Member[]): void {
    const { grp_tips: rules } = this
    this.list.itemRenderer = BestMemberVoteItem
    this.disposeArr.push(
      addDisposableListener(this.btn_help, TouchEvent.TAP, (event: TouchEvent) => {
        // The listener on the whole panel hides the rules. If this tap bubbled up to it, rules
        // just opened would be closed again at once.
        event.stopPropagation()
        rules.visible = !rules.visible
      }),
      addDisposableListener(this, TouchEvent.TAP, () => {
        rules.visible = false
      }),
    )
    this.on('rushtop_vote_update', () => void this.refresh())
    this.fill(members)
    this.showTime()
  }

  override onExit(): void {
    super.onExit()
    // Makes the turn of a pending refresh outdated, so its answer is not drawn into a closed
    // panel.
    this.asked++
    this.countdown = disposeNull(this.countdown)
    this.grp_tips.visible = false
    setSessionValue('rushtop_data', null)
  }

  private async refresh(): Promise<void> {
    const turn = ++this.asked
    const reply = await ask(this.model.id, this.guildId)
    if (isReply(reply) && turn === this.asked) this.fill(reply.l)
  }

  private fill(members: Member[]): void {
    // Votes decide first, then score, then fp, the higher one in front. Of two members with 3
    // votes each, the one with score 80 stands before the one with 50; fp counts when the scores
    // are equal too. toSorted returns a new array and leaves the reply's order alone.
    const byVotes = (a: Member, b: Member) => b.voteNum - a.voteNum || b.score - a.score || b.fp - a.fp
    setListData(this.list, members.toSorted(byVotes))
    // Taken from the model, not from the reply: vote 0 gives 1/1 and vote 1 gives 0/1. The floor
    // of 0 keeps a higher count from showing a negative number.
    this.lbl_num.text = `${Math.max(0, VOTES - this.model.vote)}/${VOTES}`
  }

  private showTime(): void {
    // This method also runs when a countdown completes, so the old one is released before the
    // label gets a new text or a new clock.
    this.countdown = disposeNull(this.countdown)
    const end = this.model.p?.end
    if (!end || !isOpen(this.model)) {
      this.lbl_time.text = tr('activity@timeTip1')
      return
    }
    // Runs one second past the end, so that the end has passed when it completes and the state and
    // the members are looked at anew.
    this.countdown = new Countdown({
      component: this.lbl_time,
      endTime: end + 1,
      format: timeMask(),
      complete: () => {
        this.showTime()
        void this.refresh()
      },
    })
  }
}

class BestMemberVoteItem extends Item {
  declare head: HeadView
  declare lbl_name: Label
  declare lbl_num_1: Label
  declare lbl_num_2: Label
  declare btn_vote: Button

  override onReady(): void {
    this.tap(
      this.btn_vote,
      singly(() => this.vote()),
    )
  }

  override onDataUpdate(member: Member | null): void {
    const model = getSessionValue<RushTopModel | null>('rushtop_data')
    if (!member || !model) return
    setHeadView(this.head, member as HeadRecord)
    setForeignText(this.lbl_name, member.name)
    this.lbl_num_1.text = String(member.score)
    this.lbl_num_2.text = String(member.voteNum)
    // Voting needs an open competition and a vote not yet used; an unused vote is 0 or less.
    setEnabled(this.btn_vote, isOpen(model) && model.vote <= 0)
  }

  private async vote(): Promise<void> {
    const model = getSessionValue<RushTopModel | null>('rushtop_data')
    const member = this.data as Member | null
    if (!model || !member) return
    // Written as a negation so that a missing guildId is turned away like 0.
    if (!(getUserField('guildId') > 0)) {
      tooltipTR('activity@guildTip')
      return
    }
    // The name is chosen by a player and goes into a text that may carry markup, so its signs are
    // escaped first.
    const text = tr('activity@confirm', { name: escapeMarkup(member.name) })
    if ((await screens.confirm({ text })) !== 'yes') return
    const reply = await paidRequest('ac.vt', { type: model.id, id: member.uId })
    // The item changes nothing itself; the panel hears this and brings the new counts. A failed
    // request leaves the list as it is.
    if (isReply(reply)) put('rushtop_vote_update')
  }
}
