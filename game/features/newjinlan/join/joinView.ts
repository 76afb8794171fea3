/*
 * Lists guilds that can be joined, and lets the player search, refresh or apply to many at once.
 * The list shows either all guilds or the last search result; show draws whichever it is given,
 * and showAll also remembers it as the full list. Refreshing starts a countdown that blocks the
 * next refresh until it reaches 0. Joining by the one-tap button may complete later, so the view
 * waits for user_guild_change to lead the player in.
 */
import { Event } from '../../../../engine/events/event'
import type { Group } from '../../../../engine/ui/group'
import type { Disposable } from '../../../../framework/runtime/disposable'
import { put } from '../../../../framework/runtime/events'
import { setInterval } from '../../../../framework/runtime/timers'
import { tooltipTR } from '../../../../framework/ui/tooltip'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { List } from '../../../../framework/ui/widgets/lists'
import type { TextInput } from '../../../../framework/ui/widgets/textInput'
import { singly } from '../../../core/net/requests'
import { getUserField } from '../../../core/player/userField'
import { SpotStatEvent } from '../../../core/report/statEvents'
import { spotStat } from '../../../core/report/statReport'
import { screens } from '../../../core/session/screens'
import { addDisposableListener } from '../../../core/util/disposables'
import { disposeNull } from '../../../core/view/delays'
import { type GuildCard, JinLanProxy } from '../../../models/guild/jinLanProxy'
import { FullViewBehavior } from '../../../ui/views/fullViewBehavior'
import { setListData } from '../../../ui/widgets/listData'
import { tellSuccess } from '../../../ui/widgets/tellSuccess'
import { JinLanJoinItem } from './joinItem'
import { mayJoin } from './rejoining'

/** Seconds between two looks at who takes members. */
const pause = 3

/** Guilds that might take the player. */
export class JinLanJoinView extends UIComponent {
  declare list: List
  declare input: TextInput
  declare btn_search: Button
  declare btn_refresh: Button
  declare btn_apply: Button
  declare grp_no: Group

  /**
   * Kept during a search, so that an emptied field can bring the full list back without a request.
   */
  private all: GuildCard[] = []
  /** By the last search. */
  private found: GuildCard[] = []
  /**
   * Seconds left until the next refresh; 0 means it is allowed.
   */
  private seconds = 0
  private countdown: Disposable | null = null
  /**
   * Set by applyToAll and not reset, so that goIn reacts just to players who used that button in
   * this view.
   */
  private hasAskedAll = false

  constructor() {
    super()
    this.skinName = 'FullJinlanpuJoinSkin'
    this.addBehavior(new FullViewBehavior('box'))
  }

  override onReady(cards: GuildCard[]): void {
    this.list.itemRenderer = JinLanJoinItem
    this.showAll(cards)
    this.tap(
      this.btn_search,
      singly(() => this.search()),
    )
    this.tap(
      this.btn_refresh,
      singly(() => this.refresh()),
    )
    this.tap(
      this.btn_apply,
      singly(() => this.applyToAll()),
    )
    this.disposeArr.push(
      addDisposableListener(this.input, Event.FOCUS_OUT, () => {
        // Leaving the field blank ends the search. A field with text in it changes nothing until
        // the search button is tapped.
        if (!this.input.text.trim()) this.show(this.all)
      }),
    )
    this.on('user_guild_change', this.goIn, this)
    this.on('g_apply_approve', () => screens.clearBoxes())
    this.on('guild_refuse', (guildId: number) => {
      // A guild can be in both lists as two separate objects, so both are gone through.
      for (const card of [...this.all, ...this.found]) if (card.id === guildId) card.apply = 0
    })
  }

  override onExit(): void {
    // Stops a running countdown, which would otherwise go on ticking for a closed view.
    this.countdown = disposeNull(this.countdown)
    super.onExit()
  }

  private showAll(cards: GuildCard[]): void {
    this.all = cards
    this.show(cards)
  }

  private show(cards: GuildCard[]): void {
    setListData(this.list, cards)
    this.grp_no.visible = !cards.length
  }

  private async search(): Promise<void> {
    const name = this.input.text
    if (!name.trim()) {
      this.input.text = ''
      tooltipTR('jinlan@idEmpty')
      return
    }
    await JinLanProxy.search({ name }, ({ l }) => {
      // A search without hits leaves the list as it was. Hits are stored as well as shown, because
      // a refusal must reach them too.
      if (l.length) this.show((this.found = l))
      else tooltipTR('jinlan@idError')
    })
  }

  private async refresh(): Promise<void> {
    if (this.seconds) {
      tooltipTR('main@enterGroupCd', { 0: this.seconds })
      return
    }
    // The pause starts after a successful fetch, so a failed one can be repeated at once. If the
    // view closed meanwhile, onExit has already run and nothing would stop a new timer.
    if (!(await this.fetchAll()) || !this.isEnter) return
    this.seconds = pause
    this.countdown = setInterval(this.tick, this, 1000)
    this.btn_refresh.label = String(pause)
  }

  private tick(): void {
    // From 3 the label goes to 2, 1 and then empty; at 0 the timer ends and the button works
    // again.
    this.seconds--
    this.btn_refresh.label = this.seconds ? String(this.seconds) : ''
    if (!this.seconds) this.countdown = disposeNull(this.countdown)
  }

  private fetchAll(): Promise<boolean> {
    return JinLanProxy.getList(({ l }) => {
      // The new full list replaces any search result, so the search text goes with it.
      this.input.text = ''
      this.showAll(l)
    })
  }

  /** A free guild takes him in at once; else all that might have him hear that he would like to come. */
  private async applyToAll(): Promise<void> {
    if (!mayJoin()) return
    spotStat({ type: SpotStatEvent.yijianJoinClick })
    // Set before the request, because user_guild_change may arrive while the answer is still
    // awaited.
    this.hasAskedAll = true
    const isHeard = await JinLanProxy.oneAdd()
    // A player already in a guild needs no message about an application; goIn takes care of him.
    if (!isHeard || getUserField('guildId') > 0 || !this.isEnter) return
    tellSuccess('jinlan@applySuc')
    // Loads the list afresh after the applications. This fetch neither checks nor starts the
    // refresh pause.
    await this.fetchAll()
  }

  private goIn(): void {
    // The event alone is not enough: the player must have applied from here and must now have a
    // guild.
    if (!this.hasAskedAll || !(getUserField('guildId') > 0)) return
    screens.clearBoxes()
    put('guild.open')
  }
}
