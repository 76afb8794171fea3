import { frontOf, isOver, middleOf, nameOf, openViews, type Part, type Place } from './parts'

/** Runs in the page of the built game: how somebody gets out of what lies in front. */

declare const ombrel: any

/** Names of controls that close what they are in. */
const closing = [
  'noBtn',
  'btn_no',
  'btn_close',
  'btn_back',
  'btn_exit',
  'btn_return',
  'closeBtn',
  'btn_ok',
  'btn_skip',
]

const closerIn = (part: Part): Part | undefined =>
  part.notice === 'common.close' ? part : (part.children ?? []).map(closerIn).find(Boolean)

/** Where somebody taps who wants to leave: the button that closes what is in front, the menu, or beside a box. */
export function waysOut(): Place[] {
  const views = openViews()
  const front = frontOf(views)
  const menu = views.find((view) => nameOf(view) === 'MenuView')
  const { stage, stageH } = ombrel.display
  const isMet = (control: Part) => {
    for (let met = stage.hit(...middleOf(control)); met; met = met.parent) if (met === control) return true
    return false
  }
  const controls: (Part | undefined)[] = [
    ...closing.map((name) => front?.[name]),
    front && closerIn(front),
    menu?.btn_world,
  ]
  const places = controls.flatMap((control) => (control?.stage && isMet(control) ? [middleOf(control)] : []))
  return [...places, [375, 4], [375, stageH - 4]]
}

/** The panels and boxes that are open. */
export const openNames = (): string => openViews().filter(isOver).map(nameOf).join()
