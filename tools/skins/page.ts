/*
 * Shows single skins on a stage without starting the game. Loading goes from the resource lists
 * through texts and font to the themes, and only then is window.showSkin set, so its presence
 * tells a caller that the page is ready. Each call clears the stage, puts the skin on a bare
 * Component and fills in the sample's values.
 */
import { ArrayCollection } from '../../engine/data/arrayCollection'
import { Stage } from '../../engine/display/stage'
import { fontDefaults, mapFont } from '../../engine/text/fonts'
import { UILayer } from '../../engine/ui/group'
import { assetAdapter, Image } from '../../engine/ui/image'
import '../../engine/resource/pictureTypes'
import '../../game/boot/resources/atlasProcessor'
import '../../game/boot/resources/jsonProcessor'
import { getLocale } from '../../framework/data/locale'
import '../../framework/ombrel'
import { resources } from '../../engine/resource/resourceManager'
import { Component } from '../../framework/ui/component'
import { JSONParseClass } from '../../framework/ui/skins/jsonParseClass'
import '../../game/ui/registerViews'
import '../../game/ui/widgets/registerWidgets'
import themes from '../../game/resource/themes.json'
import type { Sample } from './samples'

declare global {
  interface Window {
    showSkin?: (name: string, sample: Sample) => Promise<void>
  }
}

const root = '/resource/'
const stage = await Stage.create({ host: document.getElementById('game')! })
await resources.loadConfig(`${root}default.res.json`, root)
await resources.loadConfig(`${root}locate/zh_cn/default.res.json`, `${root}locate/zh_cn/`)
await Promise.all([...new Set(['common', 'ui', 'main'])].map((module) => getLocale().init(module)))
await mapFont('MyFont', `${root}${resources.getEntry('SIMKAI_ttf')!.url}`)
fontDefaults.family = 'MyFont'
// The callback is called in either case, with null when loading fails, so a missing picture
// neither leaves its image waiting nor ends as an unhandled rejection.
assetAdapter.getAsset = (source, done, ctx) => {
  resources.load(source).then(
    (content) => done.call(ctx, content, source),
    () => done.call(ctx, null, source),
  )
}
JSONParseClass.setData(await resources.loadUrl(`${root}default.thm.json`, 'json'))
/**
 * The default theme has been set just above, so it is left out here.
 */
const laterThemes = Object.values(themes).filter((theme) => theme !== 'default.thm')
// The Set keeps "theme" from being loaded twice should themes.json name it as well. Waiting for
// each in turn keeps the order in which they are set.
for (const theme of new Set(['theme', ...laterThemes]))
  JSONParseClass.setData(await resources.load(`${theme}_json`))

/** Fills named parts: texts, pictures and rows as they will be in the game. */
function fill(view: any, parts: Record<string, any>): void {
  for (const [path, values] of Object.entries(parts)) {
    // A path may lead into a part: "serviceBtn.servicePoint" reads view.serviceBtn, then its
    // servicePoint. A missing step yields undefined, and the error names the whole path.
    const target = path.split('.').reduce((object, name) => object?.[name], view)
    if (!target) throw new Error(`${path} is not a part`)
    for (const [name, value] of Object.entries(values))
      target[name] = name === 'dataProvider' ? new ArrayCollection(value as unknown[]) : value
  }
}

/**
 * Builds a skin of its own just to see which parts it has; the view gets another one.
 */
const skinParts = (name: string) => new (JSONParseClass.findSkin(name)!)()

const settle = (ms: number) => new Promise((done) => setTimeout(done, ms))

// Resolves when the skin can be photographed. An unknown part rejects it, which stops the caller.
window.showSkin = async (name, { data, parts, rows }) => {
  stage.removeChildren()
  const layer = new UILayer()
  stage.addChild(layer)
  const { rect, rect1 } = skinParts(name)
  if (rect || rect1) layer.addChild(new Image('bg_main_fight_1_jpg'))
  const view: any = new Component()
  // Set before the skin, so that the data is there when the skin is built.
  if (data) view.data = data
  view.skinName = name
  layer.addChild(view)
  const { width, height } = view.skin
  // Skins of full screen size are tied to all four edges; others are centred sideways and start at
  // a height of 300.
  if (width === 750 && height === 1334) Object.assign(view, { left: 0, right: 0, top: 0, bottom: 0 })
  else Object.assign(view, { horizontalCenter: 0, x: 60, y: 300 })
  fill(view, parts ?? {})
  await settle(500)
  // Rows come with their list, so they are filled when it stands.
  for (const [list, values] of Object.entries(rows ?? {}))
    view[list].children.forEach((row: any, i: number) => {
      // Samples repeat when there are more rows than samples: with two of them, the third row gets
      // the first again.
      fill(row, values[i % values.length]!)
    })
  // Gives what the rows have just received time to load and to be drawn before the caller takes
  // its picture.
  await settle(700)
}
