/*
 * Edits the texts, flag and entry condition of a guild, either to found one or to change the
 * player's own. The role given to show decides: without it the fields start from defaults, with it
 * readHome fills them from the guild. Flag and condition live in fields that chooseFlag and
 * chooseCondition keep in step with the view, while texts stay in the inputs until read checks and
 * encodes them. Founding then goes on to the confirmation box, and modifying sends the changes
 * directly.
 */
import type { Image } from '../../../../engine/ui/image'
import { tr } from '../../../../framework/data/locale'
import { type ConfirmDialog, getConfirm } from '../../../../framework/ui/confirm'
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { TextInput } from '../../../../framework/ui/widgets/textInput'
import { PropModel } from '../../../core/items/propModel'
import { isReply, singly, socketRequest } from '../../../core/net/requests'
import { setGuildFlag } from '../../../core/view/guildFlag'
import { guildHome } from '../../../models/guild/guildHome'
import { type GuildSettings, JinLanProxy } from '../../../models/guild/jinLanProxy'
import { LEADER, type Role } from '../../../shared/guild/roles'
import { FOUNDING_COST, GUILD_FLAGS, RENAMING_COST } from '../../../shared/guild/settings'
import { closeOnSwitchOff } from '../../../ui/views/closeOnSwitchOff'
import { ask } from '../../../ui/views/confirms'
import { UIOpen } from '../../../ui/views/uiOpen'
import { JinLanCreateConfirmView } from './createConfirmView'
import { readGuildWords } from './guildWords'

/**
 * Stands for approval among the level limits; being negative, it cannot be mistaken for a level.
 * It stays inside this view, as read turns it into open 3.
 */
const BY_APPROVAL = -1
/** Who may join: everybody, whoever is let in, or everybody from a level on. */
const conditions = [0, BY_APPROVAL, 10, 20, 30, 40, 50, 60, 70, 80, 90]
/**
 * Flags are numbered from 1, so a count of 3 gives 1, 2, 3.
 */
const flags = Array.from({ length: GUILD_FLAGS }, (_, at) => at + 1)

/** The one beside it; both ends meet. */
const beside = (list: readonly number[], value: number, step: 1 | -1) =>
  list[(list.indexOf(value) + step + list.length) % list.length]!

/** What a guild is called, says of itself, and whom it takes: for a new one, or for those who run one. */
export class JinLanSettingsView extends UIComponent {
  declare input_name: TextInput
  declare input_contactInfo: TextInput
  declare input_declaration: TextInput
  declare input_notice: TextInput
  declare img_flag: Image
  declare lbl_condition: Label
  declare lbl_cost: Label

  /** What the guild is called until then. */
  private former = ''
  private flag = 1
  private condition = 0
  /**
   * The question about renaming, kept so that onExit can close it along with the settings.
   */
  private question: ConfirmDialog | null = null

  /** Without a place in a guild the player founds one. */
  static show(role?: Role): void {
    UIOpen.openBox(new JinLanSettingsView(), role)
  }

  constructor() {
    super()
    this.skinName = 'PanelJinlanpuBuildSkin'
  }

  override onReady(role?: Role): void {
    this.setState(role ? 'modify' : 'build')
    // Must come before the two choose calls below, which draw the flag and condition it has
    // loaded.
    if (role) this.readHome(role)
    this.lbl_cost.text = String(FOUNDING_COST)
    this.chooseFlag(this.flag)
    this.chooseCondition(this.condition)
    // Both ends wrap: condition 0 is at index 0 of 11, so a step left gives (0 - 1 + 11) % 11 =
    // 10, level 90, and a step right from there gives 0 again.
    for (const [side, step] of [
      ['left', -1],
      ['right', 1],
    ] as const) {
      this.tap(`btn_flag_${side}`, () => this.chooseFlag(beside(flags, this.flag, step)))
      this.tap(`btn_condition_${side}`, () => this.chooseCondition(beside(conditions, this.condition, step)))
    }
    this.tap(
      'btn_build',
      singly(() => this.found()),
    )
    this.tap(
      'btn_modify',
      singly(() => this.modify()),
    )
  }

  override onExit(): void {
    // Removes this view's own question and no other dialog that may be open.
    if (this.question) UI.remove(this.question)
    super.onExit()
  }

  private readHome(role: Role): void {
    const home = guildHome()
    const { open, limitLv = 0, icon = 1, name = '', contactInfo = '' } = home
    this.former = name
    this.flag = icon
    // The reverse of what read sends: open 1 with limit 20 becomes 20, and any other open value
    // becomes approval.
    this.condition = open === 1 ? limitLv : BY_APPROVAL
    this.input_name.text = name
    this.input_contactInfo.text = contactInfo
    this.input_declaration.text = home.declaration ?? ''
    this.input_notice.text = home.notice ?? ''
    // Name and contact can be edited by the leader; for other roles they are shown but locked.
    for (const input of [this.input_name, this.input_contactInfo]) input.enabled = role === LEADER
    this.disposeArr.push(closeOnSwitchOff('guildInfoEdit', this))
  }

  private chooseFlag(flag: number): void {
    this.flag = flag
    setGuildFlag(this.img_flag, flag)
  }

  private chooseCondition(condition: number): void {
    this.condition = condition
    // Approval is tested first because -1 is truthy and would otherwise be shown as a level.
    const text =
      condition === BY_APPROVAL ? 'jinlan@set2' : condition ? 'jinlan@createLv' : 'jinlan@createNone'
    this.lbl_condition.text = tr(text, { lv: condition })
  }

  /** Nothing where a text cannot stand as it is; the player knows why. */
  private read(): GuildSettings | undefined {
    const { condition, flag: icon } = this
    const words = readGuildWords({
      name: this.input_name.text,
      contactInfo: this.input_contactInfo.text,
      declaration: this.input_declaration.text,
      notice: this.input_notice.text,
    })
    if (!words) return undefined
    // Level 40 gives open 1 with limitLv 40, 0 gives open 1 without a limit, and approval gives
    // open 3 with limitLv 0.
    const isFree = condition !== BY_APPROVAL
    return { ...words, open: isFree ? 1 : 3, limitLv: isFree ? condition : 0, icon, encode: 1 }
  }

  private async found(): Promise<void> {
    const settings = this.read()
    // The server is asked about the name before the player sees the price. Without a proper reply
    // the confirmation does not open and the settings stay as typed.
    if (settings && isReply(await socketRequest('lg.i', { name: settings.name, encode: 1 })))
      UIOpen.openBox(new JinLanCreateConfirmView(), settings)
  }

  /** Only a new name costs something. */
  private async modify(): Promise<void> {
    const settings = this.read()
    if (!settings) return
    // The name from read is encoded, so the former one is encoded for the comparison. An unchanged
    // name is left out of the request and skips the question and the price.
    if (settings.name === encodeURIComponent(this.former)) delete settings.name
    else {
      this.question = getConfirm(tr('jinlan@confirm3', { num: RENAMING_COST }))
      // The balance is looked at after the yes. In either case of failure nothing is sent, not
      // even the other changes, and the view stays open.
      if ((await ask(this.question)) !== 'yes' || !PropModel.hasEnoughGc(RENAMING_COST, true)) return
    }
    await JinLanProxy.guildSet(settings, () => UI.remove(this))
  }
}
