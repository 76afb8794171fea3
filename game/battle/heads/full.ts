/*
 * Draws a fighter as a whole standing figure, on top of a base class that can hand parts of a head
 * to layers of the scene. A redraw first brings the speech and the sign to the figure's face, then
 * fills in state, name, marks, portrait, bar, weapon, effects and buffs. Where face and name
 * belong comes from a configuration row per figure, with two rows shared by players. The shift
 * already applied is remembered, so repeated redraws do not move the parts again; a reset forgets
 * it.
 */
import { DisplayContainer } from '../../../engine/display/displayContainer'
import type { DisplayObject } from '../../../engine/display/displayObject'
import type { Group } from '../../../engine/ui/group'
import { getConfig } from '../../../framework/data/tables'
import { MoviePlayer } from '../../../framework/movie/moviePlayer'
import type { Label } from '../../../framework/ui/widgets/labels'
import { isNpcId } from '../../core/player/players'
import { setForeignText } from '../../core/view/richText'
import { FightHeadType as Kind, SkillKind } from '../../shared/fight'
import { freezeMovie, unfreezeMovie } from '../../ui/widgets/movies'
import { floatBob } from '../../ui/widgets/tweenEffects'
import type { Fighter } from '../fighter'
import * as effects from './effects'
import * as looks from './looks'
import { hideForTests } from './redraw'
import { FightHeadSplitBase } from './split'
import type { PartRow } from './splitParts'

const clickOnly: readonly PartRow[] = [['img_click', 'rootC', 'layer_containerAfterLabel', [999]]]

/** Figures of players have rows of their own. */
const MAN = 10000
const WOMAN = 9999

interface Adjustment {
  /** Where words and tips belong, from where most figures have their faces. */
  adjust_FH_Face?: string
  /** The middle and the bottom of the name. */
  adjust13?: string
}

const adjustOf = (figure: number) => getConfig<Adjustment>('icon_adjust_json', figure, {})
/**
 * Any sex but 1, and a missing fighter too, gives the row 9999.
 */
const playerFigure = (role: Fighter | null) => (role?.sex === 1 ? MAN : WOMAN)

function figureOf(role: Fighter | null): number {
  // A CommonNpc whose uId is no NPC id counts as a player here. Others go by cId: a CommonNpc with
  // an NPC's uId and cId 29 gives 29, and no fighter at all gives 0.
  const isPlayer = role?.type === Kind.Player || (role?.type === Kind.CommonNpc && !isNpcId(role.uId))
  return isPlayer ? playerFigure(role) : (role?.cId ?? 0)
}

/** "x,y" */
const pointOf = (text: string) =>
  text.split(',').map((part) => Number.parseInt(part, 10) || 0) as [number, number]

/** Somebody who stands there from head to foot, with the name below. */
export class FightHeadFull extends FightHeadSplitBase {
  declare grp_playername: Group
  declare lbl_playername: Label
  declare grp_npcName: Group
  declare lbl_name: Label
  /** Whose face the words and the tip stand at, and how far that is from where the skin has it. */
  private figure = 0
  private offset: readonly [number, number] = [0, 0]
  private placedFor = 0
  private placed: readonly [number, number] = [0, 0]

  constructor(skin = 'FightHeadFullSkin') {
    super('', skin)
  }

  override setAnchor(): void {
    super.setAnchor()
    this.anchorOffsetX = 138
    this.anchorOffsetY = 155
  }

  override setHolder(): void {}

  protected override partRows(): readonly PartRow[] {
    return clickOnly
  }

  override pause(): void {
    super.pause()
    this.startTip1Motion(false)
    freezeAll(this.cmp_playerhead, true)
  }

  override resume(): void {
    super.resume()
    this.startTip1Motion(true)
    freezeAll(this.cmp_playerhead, false)
  }

  override reset(): void {
    super.reset()
    // Zero in placedFor means that the parts stand where the skin has them, so the next adjustTalk
    // counts from [0, 0], whatever placed still holds.
    this.placedFor = this.figure = 0
    this.offset = [0, 0]
  }

  /** No level, no seat, no token, and none of the player's own skills. */
  override redraw(): void {
    const { getUserInfo: role } = this
    if (role && this.checkHideFaceEffect()) {
      this.adjustTalk()
      looks.showState(this, role)
      this.refreshName()
      looks.showMarks(this, role)
      looks.showPortrait(this, role)
      if (this.progress_1) this.progress_1.visible = looks.isPicked(role) && role.pickEnable !== false
      looks.showBar(this)
      looks.showWeapon(this, role)
      effects.showTimes(this)
      effects.showEffects(this, role, [role.skill?.[SkillKind.JueXue]])
      effects.showBuffs(this)
      effects.waitForNextEnd(this, role)
    }
    hideForTests(this)
  }

  refreshName(): void {
    const { getUserInfo: role, userName: name, grp_npcName: npc, grp_playername: player } = this
    const isNpc = isNpcId(role?.cId)
    npc.visible = isNpc
    player.visible = !isNpc
    for (const label of [isNpc ? this.lbl_name : this.lbl_playername, this.pro_hp.lbl_name])
      if (label.text !== name) setForeignText(label, name)
    // Here cId alone tells NPC from player, while figureOf goes by type and uId. An adjust13 of
    // "12,-30" sets horizontalCenter to 12 and bottom to -30 on both groups, the hidden one as
    // well.
    const place = adjustOf(isNpc ? (role?.cId ?? 0) : playerFigure(role)).adjust13
    if (!place) return
    const [horizontalCenter, bottom] = pointOf(place)
    for (const group of [npc, player]) Object.assign(group, { horizontalCenter, bottom })
  }

  /** Finds the face of the figure, whose number it gives. */
  refreshAdjustPos(): number {
    const figure = figureOf(this.getUserInfo)
    if (figure !== this.figure) {
      this.figure = figure
      const { adjust_FH_Face: face } = adjustOf(figure)
      if (face) this.offset = pointOf(face)
    }
    return figure
  }

  adjustTalk(): void {
    // Parts move by the difference between the old offset and the new: going from [10, -20] to [4,
    // -5] adds -6 and 15. Adding the whole offset would pile it up with each change of figure.
    const before = this.placedFor ? this.placed : [0, 0]
    const figure = this.refreshAdjustPos()
    if (figure === this.placedFor) return
    // The bobbing has to end before the tip moves: follow() leaves a running motion alone while
    // its key is the same, so without this the call at the end would start nothing at the new
    // place.
    this.startTip1Motion(false)
    this.placedFor = figure
    this.placed = this.offset
    for (const part of [this.grp_talk, this.tip1])
      if (part) {
        part.x += this.offset[0] - before[0]!
        part.y += this.offset[1] - before[1]!
      }
    this.startTip1Motion(!this.life.isPaused)
  }

  startTip1Motion(on: boolean): void {
    const { tip1: tip, life } = this
    life.held.follow('tip', !!tip && on, () => floatBob(tip!, { offsetY: -20, duration: 1000 }))
  }
}

/** Parts of figures are movies of their own. */
function freezeAll(object: DisplayObject, frozen: boolean): void {
  // A movie is frozen as a whole, without a walk through its children; other containers are
  // searched further down.
  if (object instanceof MoviePlayer) (frozen ? freezeMovie : unfreezeMovie)(object)
  else if (object instanceof DisplayContainer) for (const child of object.children) freezeAll(child, frozen)
}
