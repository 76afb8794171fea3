/*
 * Drives the framework from loading to tapping on a test stage, with data URLs in place of files
 * and a scripted game in place of the server. The first test is one continuous session in which
 * later steps depend on earlier ones: theme, table, panel, socket, movie, list and dialog. The
 * second puts the same number of wares into a FastList, and the third starts a separate client in
 * an iframe to check the language after a reload. The first two share one stage, so each removes
 * its views when it is done.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import { ArrayCollection } from '../engine/data/arrayCollection'
import type { Stage } from '../engine/display/stage'
import { newTestStage } from '../engine/display/testStage'
import { TouchDispatcher } from '../engine/display/touch'
import { resources } from '../engine/resource/resourceManager'
import { runFrame } from '../engine/time/frame'
import { ItemTapEvent } from '../engine/ui/lists'
import type { Scroller } from '../engine/ui/scroller'
import { pageGame } from '../server/testing/page'
import { cache } from './data/cache'
import { RedProxyPropertyRule } from './data/redPoint/redRules'
import { registerThemeAdapter, res } from './data/resConfig'
import { encodeTable } from './data/tableCodec'
import { getConfig } from './data/tables'
import type { FastList } from './list/fastList'
import { Movie } from './movie/movie'
import { MovieEvent } from './movie/movieEvent'
import { httputil } from './net/httputil'
import { getSocket } from './net/socket'
import { ombrel } from './ombrel'
import { registerClass } from './runtime/registry'
import type { RedPointView } from './ui/redPointView'
import { JSONParseClass } from './ui/skins/jsonParseClass'
import type { UIComponent } from './ui/uiComponent'
import type { Button } from './ui/widgets/button'
import type { Label } from './ui/widgets/labels'
import type { List } from './ui/widgets/lists'

/** A shop: the player's coins, a badge that says whether something can be bought, and a long list of wares. */
const theme = {
  HallSkin: { $bs: { width: 750, height: 1334 } },
  ShopSkin: {
    $bs: { width: 750, height: 1334, $eleC: ['lbl_coins', 'tip', 'scroller', 'btn_sell'] },
    $sP: ['lbl_coins', 'tip', 'scroller', 'list', 'btn_sell'],
    $b: [{ $bd: ['hostComponent.data.sc'], $bt: 'lbl_coins', $bp: 'text' }],
    lbl_coins: { $t: 'ombrel.Label', size: 24 },
    tip: { $t: 'ombrel.RedPointView', x: 300, skinName: 'RedPointSkin', funName: '商店|可购买' },
    scroller: { $t: '$eS', y: 100, width: 750, height: 1000, viewport: 'list' },
    list: { $t: 'ombrel.List', itemRendererSkinName: 'WareSkin', itemNotice: 'shop.buy', layout: 'rows' },
    rows: { $t: '$eVL', gap: 0, horizontalAlign: 'contentJustify' },
    btn_sell: { $t: 'ombrel.Button', y: 1200, width: 200, height: 60, label: 'shop@sell' },
  },
  WareSkin: {
    $bs: { height: 50, $eleC: ['name'] },
    $b: [{ $bd: ['hostComponent.data.name'], $bt: 'name', $bp: 'text' }],
    name: { $t: 'ombrel.Label' },
  },
  RedPointSkin: { $bs: { width: 20, height: 20 } },
  ButtonSkin: {
    $bs: { $eleC: ['labelDisplay'] },
    $sP: ['labelDisplay'],
    labelDisplay: { $t: 'ombrel.Label' },
  },
  ConfirmSkin: {
    $bs: { width: 400, height: 200, $eleC: ['textLabel', 'yesBtn'] },
    $sP: ['textLabel', 'yesBtn'],
    textLabel: { $t: 'ombrel.Label' },
    yesBtn: { $t: 'ombrel.Button', y: 100, width: 100, height: 50 },
  },
}

/**
 * The `module` value is the prefix of the other keys, so `sell` is looked up as "shop@sell".
 */
const texts = {
  zh_cn: { module: 'shop', sell: '出售', sure: '确定购买<b>{name}</b>吗？', jade: '翡翠' },
  zh_hant: { module: 'shop', sell: '出售', sure: '確定購買<b>{name}</b>嗎？', jade: '翡翠' },
}

/**
 * Encoding keeps characters such as "#" and "%" in the content from being read as part of the
 * URL's own syntax.
 */
const file = (content: string) => `data:application/json,${encodeURIComponent(content)}`

/** A coin that spins once. */
const coin = {
  coin_ske_json: {
    format: 'skeleton',
    version: 1,
    name: 'coin',
    frameRate: 24,
    armatures: [
      {
        name: 'coin',
        bones: [{ name: 'body' }],
        slots: [{ name: 'coin', bone: 'body', displays: [{ picture: 'coin' }] }],
        animations: [{ name: '1', duration: 3, times: 1, events: [[2, 'turned']] }],
      },
    ],
  },
  coin_tex_json: {
    name: 'coin',
    imagePath: '',
    width: 1,
    height: 1,
    pictures: [{ name: 'coin', x: 0, y: 0, width: 1, height: 1 }],
  },
}

class Hall extends ombrel.UIComponent {
  constructor() {
    super()
    this.skinName = 'HallSkin'
  }
}

class Shop extends ombrel.UIComponent {
  declare lbl_coins: Label
  declare tip: RedPointView
  declare scroller: Scroller
  declare list: List
  declare btn_sell: Button
  constructor() {
    super()
    this.skinName = 'ShopSkin'
  }
  /**
   * Gets the wares that were passed to showPanel. The skin binds lbl_coins to `data.sc`, so
   * setting `data` is what fills the coin label.
   */
  override onReady(wares: object[]) {
    this.data = cache.get('User.getInfo', 'i')
    this.list.dataProvider = new ArrayCollection(wares)
    this.tap('btn_sell', () => getSocket().request('shop.sell'))
  }
}

let stage: Stage
const game = pageGame('ombrel')

beforeAll(async () => {
  stage = await newTestStage()
  ombrel.UI.setRoot(stage.root)
  httputil.setSecurity(false)
  ombrel.getLocale().add(texts.zh_cn)
  // 70 coins are below the badge rule's 100, so the badge starts out hidden.
  cache.set('User.getInfo', { i: { uId: 1, sc: 70 } })
})
afterAll(() => {
  getSocket().close()
  // The iframe of the language test has this page's origin and therefore its localStorage; a key
  // left there would carry over into later runs.
  localStorage.removeItem('selectLocate')
  stage.dispose()
})

/**
 * Runs a frame first, so that pending layout and scrolling are applied before the touch looks for
 * its target. Callers can change a scroll position and tap at once.
 */
function tap(x: number, y: number): void {
  runFrame(false)
  const finger = new TouchDispatcher(stage)
  finger.begin(x, y)
  finger.end(x, y)
}

test('a client loads its theme and tables, shows a scene, a long list and a question, and follows its server', async () => {
  registerThemeAdapter({
    getTheme(source, onSuccess, onError) {
      resources.loadUrl(source, 'json').then((skins) => {
        // The skins are handed over before success is reported, so they are in place once
        // loadTheme resolves.
        JSONParseClass.setData(skins)
        onSuccess(skins)
      }, onError)
    },
  })
  await res.loadTheme(file(JSON.stringify(theme)))

  // Row 1 carries a text key instead of a name, to show that reading the table translates it.
  const rows = Object.fromEntries(
    Array.from({ length: 1000 }, (_, i) => [i + 1, { id: i + 1, name: i ? `ware ${i + 1}` : 'shop@jade' }]),
  )
  const files = Object.entries(coin).map(([name, content]) => ({ name, url: file(JSON.stringify(content)) }))
  files.push({ name: 'ware_json', url: file(encodeTable(rows, 'abcd1234')) })
  // An empty canvas supplies a valid picture for the coin's texture without a file.
  const picture = { name: 'coin_tex_png', url: document.createElement('canvas').toDataURL(), type: 'image' }
  resources.addConfig(
    { groups: [], resources: [...files.map((each) => ({ ...each, type: 'json' })), picture] },
    '',
  )
  await resources.load('ware_json')
  expect(getConfig('ware_json', '1.name')).toBe('翡翠')

  // A screen with data that the server changes.
  ombrel.RedPointManager.injection(
    new RedProxyPropertyRule('商店|可购买', 'User.getInfo', 'i.sc', (coins) => coins >= 100),
  )
  ombrel.UI.runScene(Hall)
  // Integer keys are listed in ascending order, so ware 1000 is the last row, which the tap at the
  // list's end relies on.
  const shop = ombrel.UI.showPanel(Shop, Object.values(getConfig('ware_json')))
  runFrame(false)
  expect([shop.lbl_coins.text, shop.tip.visible, shop.btn_sell.labelDisplay!.text]).toEqual([
    '70',
    false,
    '出售',
  ])

  const pushed = vi.fn()
  getSocket().regMessage({ msgType: 'shop.news', execute: pushed })
  // Selling first pushes a piece of news and then replies with a change to the cached record.
  // "shop.slow" has an empty script, so its request gets no reply.
  getSocket().connect(
    game.scripted({
      'shop.sell': [
        { push: { t: 'shop.news', d: { ware: 7 } } },
        { reply: { c: { 'User.getInfo': { i: { sc: 50 } } } } },
      ],
      'shop.slow': [],
    }),
  )
  await vi.waitFor(() => expect(getSocket().connected).toBe(true))
  const slow = getSocket().request('shop.slow')
  // The request may fail long before the end of the test awaits it; this handler keeps that from
  // counting as an unhandled rejection. The original promise still rejects for the later check.
  slow.catch(() => {})
  // btn_sell covers y 1200 to 1260, so this presses it and sends "shop.sell".
  tap(10, 1210)
  // The reply's 50 is added to the cached 70 rather than replacing it. The resulting 120 passes
  // the threshold of 100, so the badge appears along with the new label text.
  await vi.waitFor(() => expect([shop.lbl_coins.text, shop.tip.visible]).toEqual(['120', true]))
  expect(pushed).toHaveBeenCalledWith(expect.objectContaining({ ware: 7 }), 'shop.news')

  const movie = Movie.create('coin_ske_json')
  shop.addChild(movie)
  const spun: string[] = []
  movie.once(MovieEvent.FRAME_LABEL, (event) => spun.push(event.frameLabel))
  movie.once(MovieEvent.COMPLETE, (event) => spun.push(event.type))
  movie.play('1', 1)
  // The order matters: the label sits on frame 2 of 3, so it has to arrive before the completion
  // event. Three frames at 24 a second take 125 ms, well within the limit of 5000.
  await vi.waitFor(() => expect(spun).toEqual(['turned', MovieEvent.COMPLETE]), 5000)

  // The list makes rows for what is in view only, and its end can be reached.
  const { list } = shop
  // The scroller is 1000 high and a row 50, so 20 rows fill it; the bound of 40 leaves room for
  // spare ones but not for all 1000.
  expect(list.numChildren).toBeLessThan(40)
  // 1000 rows of 50 less the visible 1000 gives 49000, the furthest scroll position.
  list.scrollV = list.contentHeight - list.height
  runFrame(false)
  // Listening has to begin before the tap, or the notice would be gone by the time anyone waits
  // for it.
  const chosen = new Promise<any>((resolve) => ombrel.on('shop.buy' as string, resolve, []))
  // The scroller starts at y 100, so at the end of the list the last row covers 1050 to 1100.
  tap(10, 1090)
  const { id, name } = await chosen
  expect(id).toBe(1000)

  const answer = ombrel.confirm(ombrel.tr('shop@sure', { name }))
  const dialog = ombrel.UI.getUIComponent('ConfirmSkin')
  // The label's text holds the filled-in name without the <b> tags.
  expect(dialog.textLabel.text).toBe('确定购买ware 1000吗？')
  // yesBtn spans y 100 to 150 of the dialog, so this tap answers the question.
  tap(10, 110)
  expect(await answer).toBe('yes')
  expect(ombrel.UI.hasUIComponent('ConfirmSkin')).toBe(false)

  // Awaited last, so the unanswered request does not hold up the other steps.
  await expect(slow).rejects.toMatchObject({ status: 10001 })
  // A panel left on the stage could take the taps meant for the next test.
  ombrel.UI.remove(shop)
  ombrel.UI.remove(ombrel.ComponentType.Scene)
})

test('a list that draws its rows together shows as many wares', () => {
  class Ware extends ombrel.FastItem {
    declare title: Label
    override onDataUpdate({ name }: { name: string }) {
      this.title.text = name
    }
  }
  // The skin below names its renderer by the string "Ware", so the class must be registered before
  // the list builds its rows.
  registerClass('Ware', Ware)
  const rows = { itemRenderer: 'Ware', itemRendererSkinName: 'StoreWareSkin', layout: 'rows' }
  JSONParseClass.setData({
    StoreSkin: {
      $bs: { width: 750, height: 1334, $eleC: ['scroller'] },
      $sP: ['list'],
      scroller: { $t: '$eS', y: 100, width: 750, height: 1000, viewport: 'list' },
      list: { $t: 'ombrel.FastList', ...rows },
      rows: { $t: '$eVL', gap: 0 },
    },
    StoreWareSkin: {
      $bs: { width: 750, height: 50, $eleC: ['title'] },
      $sP: ['title'],
      title: { $t: 'ombrel.Label' },
    },
  })
  const wares = Array.from({ length: 1000 }, (_, i) => ({
    id: i + 1,
    name: i ? `ware ${i + 1}` : 'shop@jade',
  }))
  const store = ombrel.UI.showPanel(ombrel.newUI('StoreSkin')) as UIComponent & { list: FastList }
  const { list } = store
  list.dataProvider = new ArrayCollection(wares)
  runFrame(false)
  const titles = () => [...list._indexToRenderer.values()].map((ware) => (ware as Ware).title.text)
  // Exactly 20 rows of 50 fill the height of 1000. The first title shows that a text key given to
  // a label is translated.
  expect([titles()[0], titles().length]).toEqual(['翡翠', 20])
  list.scrollV = list.contentHeight - list.height
  const tapped = vi.fn()
  list.addEventListener(ItemTapEvent.ITEM_TAP, ({ item }) => tapped(item.id))
  // No separate frame is needed after scrolling, because tap runs one before it touches.
  tap(10, 1090)
  expect(tapped).toHaveBeenCalledWith(1000)
  ombrel.UI.remove(store)
})

test('another language holds from the next start on', async () => {
  const frame = document.createElement('iframe')
  frame.srcdoc = `<script type="module">import '${location.origin}/framework/ombrel.ts'</script>`
  const started = async () => {
    // The load event waits for the module script, so the `ombrel` global exists by then. Each call
    // listens for one load only, which lets the second call wait for the reload.
    await new Promise((loaded) => frame.addEventListener('load', loaded, { once: true }))
    const client = (frame.contentWindow as unknown as { ombrel: typeof ombrel }).ombrel
    // A reload discards the texts, so each start adds those of the language the client has chosen.
    client.getLocale().add(texts[client.getLocaleType()])
    return client
  }
  document.body.append(frame)
  const first = await started()
  expect(first.tr('shop@sure')).toContain('确定')
  first.setLocale('zh_hant')
  frame.contentWindow!.location.reload()
  // The traditional form of the character shows that the choice outlived the reload.
  expect((await started()).tr('shop@sure')).toContain('確定')
  frame.remove()
})
