import type { DisplayObject } from '../../../engine/display/displayObject'
import { Ease, removeTweens, tween } from '../../../engine/time/tween'
import { Image } from '../../../engine/ui/image'
import { display } from '../../../framework/runtime/display'
import { on, put } from '../../../framework/runtime/events'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import { getItemIcon } from '../../core/items/itemIcons'
import { getItemRow } from '../../core/items/itemTables'
import { isInSession, onSessionEnd } from '../../core/session/onSessionEnd'
import { callLaterTwice } from '../../core/view/delays'
import { PropId } from '../../shared/propIds'
import { ModuleBehavior } from '../views/moduleBehavior'
import { playMovie } from '../widgets/playMovie'

interface Place {
  x: number
  y: number
}

/** What flies: fights hand over records with other names for the same. */
export interface FlyingReward {
  propId?: number
  itemId?: number
  cId?: number
  num?: number
  number?: number
  toId?: number
  toNum?: number
}

type Control = DisplayObject & { img_light?: DisplayObject }

/** The bar of a fight shows new experience when it arrives, not before. */
let isHeld = false

/** Also for those who have held it and let nothing fly after all. */
export function releaseExp(): void {
  if (!isHeld) return
  isHeld = false
  put('exp_motion_start')
}

export const isExpMotionStop = (): boolean => isHeld

/** To call before something else changes the player's experience. True when some is about to fly. */
export function motionPreCheck(rewards?: readonly FlyingReward[] | null): boolean {
  const has = !!rewards?.some(({ propId, cId }) => (propId ?? cId) === PropId.exp)
  if (has) {
    put('exp_motion_stop')
    isHeld = true
  }
  return has
}

/** Boxes that rewards may fly over. */
const results = ['SettlePanel', 'MapShowEffectView']

function isCovered(passing = results): boolean {
  const boxes = ModuleBehavior.getBoxViews()
  return boxes.length > 1 || (boxes.length === 1 && !passing.includes(boxes[0]!.name))
}

/** Where rewards fly, below boxes and above all else. */
const layer = new UIComponent()
layer.touchEnabled = layer.touchChildren = false

function openLayer(): void {
  if (!UI.hasUIComponent(layer)) UI.addTooltip(layer)
}

on('reward_motion_check', () => {
  layer.visible = !isCovered([results[0]!])
})

onSessionEnd(() => {
  isHeld = false
  for (const each of layer.children) removeTweens(each)
  layer.removeChildren()
})

/** Waits until the display of the rewards has gone. */
export function motion(...flight: Parameters<typeof motion1>): void {
  callLaterTwice(() => isInSession() && motion1(...flight))
}

/** An icon for each reward flies to where such things are kept. `images` fly in place of the icons. */
export function motion1(
  rewards?: readonly FlyingReward[] | null,
  images: readonly DisplayObject[] = [],
  target: Control | null = null,
  from: Place | null = null,
): void {
  if (!rewards?.length) return
  if (isCovered()) {
    releaseExp()
    return
  }
  openLayer()
  let bag: Control | null = null
  let hasExperience = false
  for (const reward of rewards) {
    const id = reward.toId || reward.propId || reward.itemId || reward.cId || 0
    if (!getItemRow(id)) continue
    const amount = (reward.toId ? reward.toNum : (reward.num ?? reward.number)) ?? 0
    const home = target?.shown ? { control: target } : findHome(id)
    if (!home) continue
    if (home.isBag && !ownHomes[id]) bag = home.control
    const end = landingIn(home.control)
    const icon = id === PropId.exp ? 'item_105_light_png' : getItemIcon(id)
    const copies = copiesOf(id, amount)
    for (let copy = 0; copy < copies; copy++) motionItem(images[copy] ?? icon, end, from, 800, id)
    hasExperience ||= id === PropId.exp && copies > 0
  }
  // Nothing of it is on the way that would let the bar go on.
  if (!hasExperience) releaseExp()
  if (bag) bounce(bag)
}

const bagButton = 'guide_bag_c'

/** Currencies have places of their own: their cells, and what one copy of the icon stands for. */
const ownHomes: Record<number, { names: string[]; worth: number }> = {
  [PropId.sc]: { names: ['guide_sc_c'], worth: 2000 },
  [PropId.gc]: { names: ['guide_gc_c'], worth: 100 },
  [PropId.exp]: { names: ['guide_fight_panel_exp', 'guide_playerHead_c'], worth: 1000 },
  [PropId.tili]: { names: ['guide_tili_c'], worth: 1 },
}

const mostCopies = 3
/** Comes in handfuls. */
const plenty = 103

function copiesOf(id: number, amount: number): number {
  const worth = ownHomes[id]?.worth
  if (worth) return Math.min(mostCopies, Math.ceil(amount / worth))
  return id === plenty ? mostCopies : 1
}

function findHome(id: number): { control: Control; isBag?: boolean } | null {
  const names = [...(ownHomes[id]?.names ?? []), `guide_item_c|${id}`, bagButton, 'guide_myPlayerHead_c']
  for (const name of names) {
    const control = UI.getComponent<Control>(name)
    if (control?.shown) return { control: control.img_light ?? control, isBag: name === bagButton }
  }
  return null
}

/** The icon of a cell stands at its left end. */
function landingIn(control: Control): Place {
  const { width, height } = control
  const { x, y } = control.toGlobal(Math.min(width, height) / 2, height / 2)
  return layer.toLocal(x, y)
}

const iconSize = 50

/** Lets one image fly: its name, or what stands somewhere already. */
export function motionItem(
  image: string | DisplayObject,
  end: Place,
  from: Place | null = null,
  ms = 800,
  itemId = 0,
): void {
  openLayer()
  const flying = typeof image === 'string' ? Object.assign(new Image(), { source: image }) : image
  if (flying.parent) moveOver(flying)
  else {
    const { x, y } = from ?? { x: display.stageW / 2, y: display.stageH / 2 }
    Object.assign(flying, layer.toLocal(x, y), { width: iconSize, height: iconSize })
    flying.anchorOffsetX = flying.anchorOffsetY = iconSize / 2
    layer.addChild(flying)
  }
  // Each takes a curve of its own.
  const curve = () => Ease.powIn(1 + 3 * Math.random())
  tween(flying).to({ x: end.x }, ms, curve())
  tween(flying)
    .to({ y: end.y }, ms, curve())
    .call(() => arrive(flying, end, itemId))
}

/** It stays where the player sees it, as large as it was. */
function moveOver(object: DisplayObject): void {
  const { x, y } = object.toGlobal(object.anchorOffsetX, object.anchorOffsetY)
  let scale = 1
  for (let each = object.parent; each && each !== display.stage; each = each.parent) scale *= each.scaleX
  layer.addChild(object)
  Object.assign(object, layer.toLocal(x, y))
  object.scaleX *= scale
  object.scaleY *= scale
}

function arrive(flying: DisplayObject, { x, y }: Place, itemId: number): void {
  removeTweens(flying)
  flying.parent?.removeChild(flying)
  const isExperience = itemId === PropId.exp
  if (isExperience) releaseExp()
  const movie = isExperience ? 'exp_light_ske_json' : 'item_get_light_ske_json'
  playMovie({ movie, parent: layer, x, y, pool: false, onceAutoDispose: true })
}

function bounce(button: Control): void {
  removeTweens(button)
  const size = (scale: number) => ({ scaleX: scale, scaleY: scale })
  Object.assign(button, size(1))
  tween(button).wait(700).to(size(1.3), 100).to(size(1), 100)
}
