/*
 * Holds the buttons of the bar and what can be told from them alone. getRadioMap ties module keys
 * to buttons, and getSelectKey reads the same table backwards from the radio group's selection.
 * Locks, greying, sounds and the small bounce build on these two or on the selection, while
 * opening a module is left to the subclass.
 */
import type { DisplayObject } from '../../../engine/display/displayObject'
import { removeTweens, tween } from '../../../engine/time/tween'
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import { display } from '../../../framework/runtime/display'
import type { RedPointView } from '../../../framework/ui/redPointView'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { RadioButton } from '../../../framework/ui/widgets/toggles'
import { playSound } from '../../core/audio/sounds'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { getUserField } from '../../core/player/userField'
import { getSafeArea } from '../../core/util/safeArea'
import { FunKey } from '../../shared/funKey'
import { FullScreenComponent } from '../../ui/views/fullScreenComponent'
import { setEnabled } from '../../ui/widgets/greyed'

type MenuButton = RadioButton & { iconDisplay?: Image; tip?: RedPointView }

/** Modules whose buttons wait for a function. */
const locks: Record<string, FunKey> = {
  equip: FunKey.equipStrength,
  group: FunKey.group,
  arm: FunKey.arm,
  dailyBossList: FunKey.menuDaily,
  dailyBossPanel: FunKey.menuDaily,
}

/**
 * The names go to the red points of the buttons as funName, so they are keys for a lookup and not
 * just captions.
 */
const badges = {
  btn_role: '装备',
  btn_skill: '武学',
  btn_arm: '神兵',
  btn_world: '江湖',
  btn_group: '门派',
  btn_dailyboss: '历练',
} as const

const noSect = 0

/** What the bar shows: one button for each part of the game, of which some only mark the fight that the player is in. */
export class MenuButtons extends FullScreenComponent {
  declare btn_role: MenuButton
  declare btn_world: MenuButton
  declare btn_skill: MenuButton
  declare btn_arm: MenuButton
  declare btn_group: MenuButton
  declare btn_city: MenuButton
  declare btn_wb: MenuButton
  declare btn_guild: MenuButton
  declare btn_serverWb: MenuButton
  declare btn_groupWar: MenuButton
  declare btn_cityWar: MenuButton
  declare btn_cityWarMap: MenuButton
  declare btn_dailyboss: MenuButton
  declare btn_home: MenuButton
  declare btn_practice: MenuButton
  declare comp_bigbrother: Group
  declare lbl_des: Label

  constructor() {
    super()
    this.touchEnabled = false
    this.name = 'MenuView'
    this.skinName = 'CommonBottomSkin'
  }

  override onResize(): void {
    super.onResize()
    this.horizontalCenter = 0
    this.bottom = getSafeArea().bottom
    // Dividing by the scale makes the drawn bar as wide as the stage: 750 at a scale of 0.5 gives
    // 1500, which is drawn as 750.
    this.width = display.stageW / this.scaleX
  }

  /** By the modules that they stand for, the first of which is the one that a button opens. */
  getRadioMap(): Record<string, MenuButton> {
    // The order counts: btn_guild stands under guild and guildboss, and getSelectKey gives the
    // first. The last key is made anew at each call, so a member of sect 3 has group_3 on the same
    // button as group.
    return {
      equip: this.btn_role,
      world: this.btn_world,
      skill: this.btn_skill,
      arm: this.btn_arm,
      group: this.btn_group,
      city: this.btn_city,
      wb: this.btn_wb,
      guild: this.btn_guild,
      serverWb: this.btn_serverWb,
      groupWar: this.btn_groupWar,
      cityWar: this.btn_cityWar,
      cityWarMap: this.btn_cityWarMap,
      guildboss: this.btn_guild,
      dailyBossList: this.btn_dailyboss,
      guildBossList: this.btn_dailyboss,
      dailyBossPanel: this.btn_dailyboss,
      myHome: this.btn_home,
      [`group_${getUserField('group')}`]: this.btn_group,
    }
  }

  showBadges(): void {
    // The tip must exist by now, so this may run only after the skin's parts are there, as in
    // onReady.
    for (const [id, name] of Object.entries(badges)) this[id as keyof typeof badges].tip!.funName = name
  }

  get selection(): MenuButton | null {
    return (this.btn_role.group?.selection as MenuButton | null) ?? null
  }

  /** Empty for a button that leads nowhere by itself. */
  getSelectKey(): string {
    const { selection } = this
    // btn_practice has no entry in the table, so selecting it gives the empty key.
    return Object.entries(this.getRadioMap()).find(([, button]) => button === selection)?.[0] ?? ''
  }

  unSelectAll(): void {
    const { selection } = this
    if (selection) selection.selected = false
  }

  /** Greyed buttons can still be tapped: they say what they wait for. */
  funOpen(): void {
    const buttons = this.getRadioMap()
    for (const key of Object.keys(locks)) {
      // Without a sect the button is grey even when its function is open. isLocked does not look
      // at this, so a tap still goes on to the map of the sects.
      const isReady = key !== 'group' || getUserField('group') !== noSect
      setEnabled(buttons[key]!, isReady && !this.isLocked(key), false)
    }
  }

  isLocked(module: string, showTip = false): boolean {
    // A module without an entry in locks is never locked. With showTip a closed function also
    // tells the player why.
    const lock = locks[module]
    return lock !== undefined && !FunUnlockManager.i.isOpen(lock, showTip)
  }

  showTween(): void {
    const icon = this.selection?.iconDisplay
    if (!icon) return
    // A bounce that is still running would pull at the same scale, so it ends before the next
    // begins.
    removeTweens(icon)
    tween(icon).to({ scaleX: 1.1, scaleY: 1.1 }, 100).to({ scaleX: 1, scaleY: 1 }, 100)
  }

  playMenuSound(): void {
    // Buttons that mark fights have no entry, and playSound gets undefined for them.
    const sounds = new Map<DisplayObject | null, string>([
      [this.btn_role, 'menu_3_mp3'],
      [this.btn_arm, 'menu_6_mp3'],
      [this.btn_skill, 'menu_2_mp3'],
      [this.btn_group, 'menu_4_mp3'],
      [this.btn_dailyboss, 'menu_1_mp3'],
      [this.btn_world, 'menu_5_mp3'],
    ])
    playSound(sounds.get(this.selection))
  }
}
