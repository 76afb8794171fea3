import { resources } from '../../../engine/resource/resourceManager'
import { getItemIcon } from '../items/itemIcons'
import { getUserField } from '../player/userField'
import { onSessionEnd } from '../session/onSessionEnd'
import { openerPorts } from './openerPorts'

/** Groups of pictures that depend on the player or the occasion, so that no resource list can hold them. */

/** Gives the group's name for a load request; a group without a single known picture needs no loading. */
function build(name: string, pictures: string[]): string | undefined {
  return resources.defineGroup(name, pictures, true) ? name : undefined
}

let martialArts: { sect: number; group: string | undefined } | undefined

onSessionEnd(() => {
  martialArts = undefined
})

/** Of the player's sect and cards. Built anew when the sect is another one. */
export function martialArtPictures(): string | undefined {
  const sect = getUserField('group')
  if (martialArts?.sect !== sect)
    martialArts = {
      sect,
      group: build('newWuxue1', [
        `bg_wuxue_${sect}_jpg`,
        ...resources.groupKeys('newWuxue'),
        ...openerPorts.martialArtCards().map(getItemIcon),
      ]),
    }
  return martialArts.group
}

const upTo = (count: number) => Array.from({ length: count }, (_, i) => i + 1)

let travel: { group: string | undefined } | undefined

export function travelPictures(): string | undefined {
  travel ??= {
    group: build('fateFind1', [
      ...resources.groupKeys('fateFind'),
      ...upTo(3).flatMap((row) => upTo(5).map((each) => `bg_relationship_find_${row}_${each}_png`)),
      ...upTo(8).flatMap((place) => {
        const icon = `icon_relationship_find_${place}`
        return place > 3 ? [`${icon}_png`, `${icon}_dark_png`] : [`${icon}_png`]
      }),
    ]),
  }
  return travel.group
}

/** Of one of the two privilege cards. */
export function privilegePictures(kind: string): string | undefined {
  const variant = kind === 'tq1' ? 1 : 3
  const description = `tip_panel_rechange_des_${variant}`
  return build('tequanPush', [
    `bg_recharge_tequan_panel_${variant}_png`,
    `${description}_3_png`,
    `${description}_1_png`,
    `${description}_2_png`,
    `tip_panel_rechange_${variant}_png`,
    `tip_rechange_${variant}_png`,
  ])
}
