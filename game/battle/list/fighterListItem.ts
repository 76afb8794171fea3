/*
 * Draws one row of the fighter list, either a title or a fighter with his health and the buttons
 * that apply to him. onDataUpdate clears what the last data left running and then branches; for
 * fighters, lookOf turns kind, guild and scene into an icon and a set of offers, and showFighter
 * shows the buttons by it. A tapped button sends its command with the row's data to the scene. A
 * dead boss gets a countdown, after which the row draws itself again.
 */
import type { ProgressBar } from '../../../engine/ui/controls/progressBar'
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import { display } from '../../../framework/runtime/display'
import { type Disposable, dispose } from '../../../framework/runtime/disposable'
import { put } from '../../../framework/runtime/events'
import { setTimeout } from '../../../framework/runtime/timers'
import type { Button } from '../../../framework/ui/widgets/button'
import { Item } from '../../../framework/ui/widgets/item'
import type { Label } from '../../../framework/ui/widgets/labels'
import { FightEvents } from '../../core/fight/fightEvents'
import { getFighterName } from '../../core/fight/fighterName'
import { getUserField } from '../../core/player/userField'
import { Countdown } from '../../core/time/countdown'
import { setShownInLayout } from '../../core/view/layout'
import { setForeignText } from '../../core/view/richText'
import { getServerName } from '../../core/view/wording'
import { PEACE_MAP } from '../../shared/events/guildBattle'
import { FightType, FightHeadType as Kind } from '../../shared/fight'
import { lockTouchBriefly } from '../../ui/views/touchLock'
import type { ListCommand } from '../panel/targets'
import type { ListContext } from './fighterList'
import type { FighterRow, ListRow } from './listRows'

/**
 * The keys double as the names of the row's button fields: onReady taps them and showFighter shows
 * or hides them by name. A new command therefore needs a declared button of the same name.
 * btn_fight and btn_jiebiao send the same command and differ just in where they are offered.
 */
const commands = {
  btn_fight: 'fight',
  btn_view: 'show',
  btn_snatch: 'fightOwner',
  btn_jiebiao: 'fight',
  btn_showInfo: 'showInfo',
} as const satisfies Record<string, ListCommand['cmd']>

/**
 * Object.keys gives plain strings, hence the cast; the type keeps offers limited to real commands.
 */
type ButtonName = keyof typeof commands
const buttons = Object.keys(commands) as ButtonName[]

/** How a row shows its fighter. */
interface Look {
  icon: string | number
  offers?: ButtonName[]
}

const titleHeight = 52
const rowHeight = 92
/** He stands there again a moment after his time. */
const returnMs = 500

/** A fighter with what can be done about him, or the title over those of one kind. */
export class FighterListItem extends Item {
  declare grp_info: Group
  declare img_type: Image
  declare img_icon: Image
  declare lbl_name: Label
  declare pro_hp: ProgressBar
  declare g_guishu: Group
  declare lbl_owner: Label
  declare g_time: Group
  declare lbl_time: Label
  declare btn_fight: Button
  declare btn_view: Button
  declare btn_snatch: Button
  declare btn_jiebiao: Button
  declare btn_showInfo: Button

  /** For a boss's return. */
  private waiting: Disposable[] = []

  /**
   * Read from the parent list at each use, because refreshView replaces the object.
   */
  private get context(): ListContext {
    return display.getComponentParent(this).context
  }

  override onReady(): void {
    // Rounded down, so 199 of 200 reads 99% and a full 100% means unhurt.
    this.pro_hp.labelFunction = (value, maximum) => `${Math.floor((100 * value) / maximum)}%`
    for (const name of buttons) this.tap(name, () => this.ask(commands[name]))
  }

  /**
   * Touches are locked for a moment before the command goes out, so a quick second tap does not
   * send it twice.
   */
  private ask(cmd: ListCommand['cmd']): void {
    lockTouchBriefly()
    put(FightEvents.select_fighter_cmd, { cmd, data: this.data } satisfies ListCommand, this.context.sceneId)
  }

  override onDataUpdate(row: ListRow | null): void {
    // A row is used again for other data, so the countdown of the boss shown before must stop
    // first, even when the new data is null.
    this.waiting = dispose(this.waiting)
    if (!row) return
    const isTitle = 'isTitle' in row
    this.height = isTitle ? titleHeight : rowHeight
    this.img_type.visible = isTitle
    this.grp_info.visible = !isTitle
    if (isTitle) this.img_type.source = `icon_fight_list_${row.t}_png`
    else this.showFighter(row)
  }

  private showFighter(role: FighterRow): void {
    const { icon, offers = [] } = this.lookOf(role)
    this.img_icon.source = `icon_type_fight_${icon}_png`
    setForeignText(this.lbl_name, getServerName({ sId: role.sId, name: getFighterName(role) }))
    // A maximum of 0 or none becomes 1, which keeps the percent label from dividing by zero. A
    // missing hp is drawn as a full bar.
    this.pro_hp.maximum = role.maxHp || 1
    this.pro_hp.value = role.hp ?? this.pro_hp.maximum
    for (const name of buttons) setShownInLayout(this[name], offers.includes(name))
    const isBoss = role.type === Kind.Boss
    const isDead = isBoss && (role.hp ?? 0) <= 0
    // A living boss without offers belongs to the player or his guild, so the owner's label stands
    // where the buttons would be. Its text was written by offersFor during lookOf.
    setShownInLayout(this.g_guishu, isBoss && !isDead && !offers.length)
    setShownInLayout(this.g_time, isDead)
    if (isDead) this.countToReturn(role)
  }

  private lookOf(role: FighterRow): Look {
    const { type, carId } = role
    if (type === Kind.Player) return this.lookOfPlayer(role)
    if (type === Kind.Boss) return { icon: Kind.Boss, offers: this.offersFor(role) }
    if (type === Kind.CommonNpc || type === Kind.Npc) return { icon: Kind.CommonNpc }
    if (type === Kind.Biaoche) {
      const cart = getConfig('escort_json', `${carId}.type`, 1)
      return { icon: `${type}_${cart}`, offers: ['btn_view', 'btn_jiebiao'] }
    }
    // Seats, elite monsters and the special kinds of maps all end here, with the common monster's
    // icon.
    return { icon: Kind.Monster, offers: ['btn_fight'] }
  }

  private lookOfPlayer({ id, uId, guild, sId }: FighterRow): Look {
    const { type, sceneId, attackers } = this.context
    // The list may be drawn once more after its player has left the game.
    const [guildId, ownId, ownServer] = [getUserField('guildId'), getUserField('uId'), getUserField('sId')]
    // Needs a guild of one's own, so two players without one are not mates. Guild ids are compared
    // within one server, and a missing sId counts as the own server.
    const isMate = !!guildId && guild === guildId && uId !== ownId && (!sId || sId === ownServer)
    // Attackers come as strings, so the id is turned into one. Being an attacker outweighs being a
    // guild mate: a mate who attacks gets 3, not 2.
    const side = attackers.includes(String(id)) ? 3 : isMate ? 2 : 1
    return { icon: `${Kind.Player}_${side}`, offers: offersByScene(type, sceneId) }
  }

  /** Nobody takes a boss from himself or from his guild. */
  private offersFor({ hp = 0, target, ownerUser: owner }: FighterRow): ButtonName[] {
    const { sId, guildId } = getUserField()
    // The first test keeps a boss without a target from counting as the player's while myId is
    // still 0.
    const isMine = !!target && target === this.context.myId
    // ownerguild is set just for the fight kinds that list guilds; elsewhere it is undefined and
    // this stays false.
    const isGuilds = !!guildId && owner?.ownerguild === guildId && owner.sId === sId
    this.lbl_owner.text = tr(isMine ? 'main@ownerMe' : 'main@ownerMyGuild')
    return hp <= 0 || isMine || isGuilds ? [] : ['btn_snatch', 'btn_fight']
  }

  private countToReturn({ nextTime }: FighterRow): void {
    const again = () => this.onDataUpdate(this.data)
    // The timer goes into the same list as the countdown, so one dispose covers the whole wait.
    // again reads this.data when it runs, not the role from the start.
    const complete = () => setTimeout(again, null, returnMs, this.waiting)
    this.waiting.push(new Countdown({ component: this.lbl_time, endTime: nextTime, complete }))
  }

  /**
   * Without this a countdown could still write to the label of a row that has left the screen.
   */
  override onExit(): void {
    this.waiting = dispose(this.waiting)
    super.onExit()
  }
}

/** Where guilds gather before they fight, on the own server or on another one. */
const isGathering = (sceneId: string): boolean => sceneId.split('_')[1] === String(PEACE_MAP)

/**
 * Offers for a player: in a settle scene just his details, otherwise a look at him and either his
 * details, at a gathering, or a fight. The map is the second part of the scene's id, so 'main_201'
 * is tested as '201', and an id without an underscore counts as no gathering.
 */
function offersByScene(type: FightType, sceneId: string): ButtonName[] {
  if (type === FightType.settle) return ['btn_showInfo']
  return ['btn_view', isGathering(sceneId) ? 'btn_showInfo' : 'btn_fight']
}
