/*
 * Runs the page on which a guild gets a prefix and its members put it before their names, with
 * tasks that reward this. Every redraw works out one step from the activity record, the guild id,
 * the ownership of the guild and the current name; that step decides which groups are visible and
 * what the confirm button does. Giving a prefix and taking it both go through a length check, a
 * question to the player and a paid request. The task rows for the base page are built from the
 * same record.
 */
import { Event } from '../../../../engine/events/event'
import type { Group } from '../../../../engine/ui/group'
import { tr } from '../../../../framework/data/locale'
import { getConfig } from '../../../../framework/data/tables'
import { put } from '../../../../framework/runtime/events'
import { singleton } from '../../../../framework/runtime/singleton'
import { tooltipTR } from '../../../../framework/ui/tooltip'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { TextInput } from '../../../../framework/ui/widgets/textInput'
import { PropModel } from '../../../core/items/propModel'
import { paidRequest } from '../../../core/net/payments'
import type { RoundOf } from '../../../core/net/replies'
import { isReply, singly, socketRequest } from '../../../core/net/requests'
import { getGameSetValue, setGameSetValue } from '../../../core/player/gameSet'
import { getUserField } from '../../../core/player/userField'
import { screens } from '../../../core/session/screens'
import { daysLeft } from '../../../core/time/timeTexts'
import { addDisposableListener } from '../../../core/util/disposables'
import { statusHtml } from '../../../core/view/format'
import { setShownInLayout } from '../../../core/view/layout'
import { escapeMarkup, setForeignText, setHtmlText } from '../../../core/view/richText'
import { JinLanModel } from '../../../models/guild/jinLanModel'
import { PREFIX_MAX, RENAME_MAX } from '../../../shared/names'
import { PropId } from '../../../shared/propIds'
import { confirmRichText } from '../../../ui/views/confirms'
import { setEnabled } from '../../../ui/widgets/greyed'
import { InlineIconParser } from '../../../ui/widgets/inlineIcons'
import { checkInputText, cleanInputText, encodeText, getNameError } from '../../../ui/widgets/inputCheck'
import { paysForName } from '../../../ui/widgets/nameEntry'
import { tellSuccess } from '../../../ui/widgets/tellSuccess'
import { type GoalRow, GuildEventPage } from './guildEventPage'
import { type GuildTask, progressOf } from './guildTasks'
import { LeagueMsgBox } from './leagueMsgBox'
import { goToGuild } from './leagueTaskItem'
import { readPrefix } from './prefix'

/** What the player can do now: nothing without a guild or a prefix, give one, take it, or be content. */
type Step = 'alone' | 'waits' | 'names' | 'takes' | 'done'

/** Members put their guild's name before their own. */
export class LeagueRenameView extends GuildEventPage<'leagueRename'> {
  declare gp_1: Group
  declare btn_go: Button
  declare gp_2: Group
  declare lbl_1: Label
  declare lbl_first: Label
  declare gp_lm: Group
  declare lbl_MSG: Label
  declare btn_MSG: Button
  declare gp_prefix: Group
  declare lbl_head: Label
  declare lbl_prefix: Label
  declare lbl_editor: TextInput
  declare g_renum: Group
  declare lbl_renum: Label
  declare btn_yes: Button
  declare btn_noset: Button
  /**
   * The step drawn last, undefined until the first draw. It picks the action of the confirm button
   * and tells the next draw whether the input may be cleared.
   */
  private step: Step | undefined

  constructor() {
    super({
      activity: 'leagueRename',
      skin: 'FullGuildNameSkin',
      seen: ['renameopentime', 'league_rename_red_change'],
    })
  }

  override onReady(): void {
    this.tap(this.btn_go, goToGuild)
    this.tap(this.btn_MSG, () => LeagueMsgBox.show())
    this.tap(
      this.btn_noset,
      singly(() => this.remind()),
    )
    // The step is read at the tap, not when the handler is set up, so one button serves both
    // actions. Any step other than `names` leads to takeName.
    this.tap(
      this.btn_yes,
      singly(() => (this.step === 'names' ? this.giveName() : this.takeName())),
    )
    this.on('fight_myinfo_change', this.refreshLater, this)
    // The number of cards is shown on the page, so a change of it has to redraw the page too.
    this.disposeArr.push(
      PropModel.watchNum(PropId.gaiming, this.refreshLater, this),
      addDisposableListener(this.lbl_editor, Event.CHANGE, this.clean, this),
    )
    super.onReady()
  }

  /**
   * Decoded afresh on each read. An absent or undecodable prefix comes back as an empty string.
   */
  private get prefix(): string {
    return readPrefix(this.record).pre
  }

  private clean(): void {
    const { text } = this.lbl_editor
    // The input is written to only when checkInputText returns something for its text; otherwise
    // typing is left alone.
    if (text && checkInputText(text)) this.lbl_editor.text = cleanInputText(text)
  }

  protected timeText(left: number): string {
    return daysLeft(left)
  }

  protected override show(): void {
    const { record } = this
    // Without a record there is nothing to judge the step by, so the page keeps what it showed.
    if (!record) return
    this.markSeen(record)
    const step = stepOf(record)
    // Drawing comes before the step is stored: draw compares the new step with the old one, and if
    // both were already equal it would not empty the input on a change of step.
    this.draw(step, record)
    this.step = step
    super.show()
  }

  /** A name that the guild gives is news until its page was open. */
  private markSeen({ rename }: RoundOf<'leagueRename'>): void {
    const guild = getUserField('guildId')
    const known = getGameSetValue<unknown>('renameguild', [])
    // A stored value that is not an array counts as no guild seen yet.
    const guilds: unknown[] = Array.isArray(known) ? known : []
    // Ends here without a guild, without a readable prefix, or when the guild is already listed,
    // so a guild id is not added twice.
    if (!guild || !this.prefix || guilds.includes(guild)) return
    setGameSetValue('renameguild', [...guilds, guild])
    // The setting is written before the event goes out, in case a listener reads it. With `rename`
    // set the guild is still noted, but no event follows.
    if (!rename) put('league_rename_red_change')
  }

  private draw(step: Step, record: RoundOf<'leagueRename'>): void {
    const { pre, msg } = readPrefix(record)
    const isOwner = singleton(JinLanModel).isOwner()
    const [isNamed, isDone] = [!!pre, step === 'done']
    setShownInLayout(this.gp_1, step === 'alone')
    setShownInLayout(this.gp_2, step !== 'alone')
    this.btn_go.label = tr('welfare@jinLanAdd')
    this.lbl_1.text = tr(isNamed ? 'welfare@gangName' : 'welfare@setLeagueName')
    this.lbl_first.text = pre || tr('welfare@prefix')
    // A member who waits for the owner to choose a prefix has neither a note to read nor a name to
    // enter, so the reminder button takes the place of both groups.
    setShownInLayout(this.gp_lm, step !== 'waits')
    setShownInLayout(this.gp_prefix, step !== 'waits')
    setShownInLayout(this.btn_noset, step === 'waits')
    this.btn_noset.label = tr('welfare@noset')
    // The note is somebody else's text, so it goes through setForeignText instead of straight into
    // the label.
    setForeignText(this.lbl_MSG, msg || tr('welfare@setLeaveMsg'))
    setShownInLayout(this.btn_MSG, isOwner)
    this.lbl_head.text = tr(isNamed ? 'welfare@myName' : 'welfare@setPrefixName')
    this.lbl_prefix.text = pre
    setShownInLayout(this.lbl_prefix, step === 'takes')
    setShownInLayout(this.g_renum, step === 'takes')
    const cards = PropModel.getNum(PropId.gaiming)
    // Pairs the cards owned with the figure 1, as in 3/1 for three cards.
    setHtmlText(this.lbl_renum, `${statusHtml(cards)}/1`)
    this.lbl_editor.prompt = isNamed ? 'welfare@promtNick' : 'welfare@promtPrefix'
    this.lbl_editor.enabled = !isDone
    // What somebody types stays while others change their names.
    if (isDone) this.lbl_editor.text = getUserField('uNa')
    else if (step !== this.step) this.lbl_editor.text = ''
    this.btn_yes.label = tr(isDone ? 'welfare@alreadyModify' : 'welfare@publish')
    setEnabled(this.btn_yes, !isDone)
  }

  /**
   * First comes the player's own renaming as goal 0, then the goals of the guild, whose `value` is
   * both the target and the id sent with a claim. With a renameNum of 12 and a goal of 20, the row
   * counts 12 of 20 and its claim sends awardNum 20.
   */
  protected tasks(record: RoundOf<'leagueRename'>, goals: readonly GoalRow[]): GuildTask[] {
    // Outside a guild, progressOf is given undefined in place of the count, for both kinds of
    // task.
    const isMember = !!getUserField('guildId')
    // The goals must be numbers because `includes` compares strictly: a '20' in the record would
    // not match the goal 20.
    const taken = (record.awardNum ?? []).map(Number)
    const task = (
      goal: number,
      max: number,
      reached: number,
      row: Pick<GuildTask, 'id' | 'name' | 'awards'>,
    ) => ({
      ...row,
      max,
      ...progressOf(isMember ? reached : undefined, max, taken.includes(goal)),
      funName: `帮会投名|${goal}`,
      claim: ['ac.ak', { awardNum: goal }] as GuildTask['claim'],
    })
    const { name, awards } = getConfig('awards_json', 'leagueRename')
    return [
      task(0, 1, record.rename ? 1 : 0, { name, awards }),
      ...goals.map(({ id, value, desc, awards }) =>
        task(Number(value), Number(value), Number(record.renameNum), { id, name: desc, awards }),
      ),
    ]
  }

  private async remind(): Promise<void> {
    if (isReply(await socketRequest('ac.an'))) tellSuccess('welfare@tipMainSuccess')
  }

  /** For the whole guild, and for good. */
  private async giveName(): Promise<void> {
    const { text } = this.lbl_editor
    const pre = encodeText(text)
    // An empty input and a text that encodeText turns down end in the same tip.
    if (!text || !pre) {
      tooltipTR('welfare@tipPrefix')
      return
    }
    // The typed text is measured, not the encoded one, which can be longer.
    if (text.length > PREFIX_MAX) {
      tooltipTR('welfare@prefixLimitTip', { 1: PREFIX_MAX })
      return
    }
    // The question may be read as markup, so the typed text is escaped before it is put in.
    const question = tr('welfare@modifyPreConfirm', { 1: escapeMarkup(text) })
    const answer = await screens.confirm({ text: question })
    // Nothing is sent without a yes. A refusal or a failed request leaves the input as it was,
    // ready for another try.
    if (answer !== 'yes' || !isReply(await paidRequest('ac.am', { pre }))) return
    this.lbl_editor.text = ''
    tellSuccess(tr('welfare@prefixModified', { name: text }))
  }

  private async takeName(): Promise<void> {
    const { prefix } = this
    const { text } = this.lbl_editor
    // The prefix uses up part of the whole name's length. If RENAME_MAX were 10, a prefix of 3
    // characters would leave 7 for the player's own part.
    const most = RENAME_MAX - prefix.length
    if (!text) {
      tooltipTR('welfare@promtNick')
      return
    }
    if (text.length > most) {
      tooltipTR('welfare@nameLimitTip', { 1: most })
      return
    }
    const prop = InlineIconParser.getSymbol(PropId.gaiming)
    const layout = { horizontalCenter: 0, verticalCenter: 0, textAlign: 'center' } as const
    if ((await confirmRichText(tr('welfare@hasPrefixTip', { prop }), layout)) !== 'yes') return
    // The input holds only the player's own part; the prefix is joined on here, and rename then
    // checks the whole.
    if (await paysForName()) await rename(prefix + text)
  }
}

/**
 * The guild is tested first, so a prefix in the record counts for nothing without a guildId.
 */
function stepOf(record: RoundOf<'leagueRename'>): Step {
  const { pre } = readPrefix(record)
  if (!getUserField('guildId')) return 'alone'
  if (!pre) return singleton(JinLanModel).isOwner() ? 'names' : 'waits'
  // The flag alone is not enough. With the prefix `AB` and `rename` set, `ABTom` is done, while
  // `Tom` still has to take the prefix.
  return record.rename && getUserField('uNa').startsWith(pre) ? 'done' : 'takes'
}

/**
 * Checks the full name, prefix included. An error from getNameError is shown first; the general
 * text covers a name that only encodeText refuses.
 */
async function rename(text: string): Promise<void> {
  const error = getNameError(text, RENAME_MAX)
  const name = encodeText(text)
  if (error || !name) screens.tooltip(error ?? tr('main@rename3'))
  else if (isReply(await paidRequest('u.e', { name }))) tellSuccess('main@rename1')
}
