import { resources } from '../../engine/resource/resourceManager'
import { getLocale, tr } from '../../framework/data/locale'
import { getConfig } from '../../framework/data/tables'

/** What rows and boxes of the demo show, as their skins name it. */
export interface Good {
  name: string
  desc: string
  icon: string
  frame: string
  number: string
  quality: number
}

const count = 10_000

/** The game's own items over and over. */
export async function loadGoods(): Promise<Good[]> {
  await Promise.all([getLocale().init('item'), resources.load('item_json')])
  const items = Object.values(getConfig('item_json')!).filter(({ icon }) =>
    resources.knows(`item_${icon}_png`),
  )
  return Array.from({ length: count }, (_, i) => {
    const { name, desc, icon, quality } = items[i % items.length]
    return {
      name,
      desc,
      quality,
      icon: `item_${icon}_png`,
      frame: `box_bg_${quality}_png`,
      number: tr('demo@number', { no: i + 1 }),
    }
  })
}
