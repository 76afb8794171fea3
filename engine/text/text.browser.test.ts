/*
 * Puts labels and input fields on a real stage in a browser and checks them by measured sizes,
 * counted pixels and heard events. The tests share one stage, emptied before each of them: show
 * puts a text on it, tap presses it, and inkIn renders before it counts. Ordinary letters are held
 * to thresholds, not to exact pictures, because their shapes depend on the font at hand. The tests
 * that wait for a font need a family name that nothing has loaded before, or there would be no
 * change to see.
 */
import { afterAll, beforeAll, beforeEach, describe, expect, test, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import { DisplayContainer } from '../display/displayContainer'
import type { Stage } from '../display/stage'
import { newTestStage, plainTexture } from '../display/testStage'
import { Texture } from '../display/texture'
import { drawToScreen } from '../display/undrawn'
import { Event } from '../events/event'
import { runFrame } from '../time/frame'
import { Bitmap } from '../ui/image'
import { BitmapFont, BitmapLabel } from './bitmapLabel'
import { EditableText } from './editableText'
import { offerFont } from './fonts'
import { HtmlTextParser } from './htmlTextParser'
import { Label, LinkEvent, mapFont } from './label'
import { LetteredFont } from './letteredFont'
import type { Lettering } from './lettering'
import { dropIdlePictures } from './textPicture'

let stage: Stage

beforeAll(async () => {
  stage = await newTestStage()
})
beforeEach(() => stage.root.removeChildren())
afterAll(() => stage.dispose())

/** Drawn pixels of the stage, brighter than a shade. */
function inkIn(x: number, y: number, width: number, height: number): { count: number; red: number } {
  drawToScreen()
  stage.render()
  const copy = document.createElement('canvas')
  copy.width = width
  copy.height = height
  const pen = copy.getContext('2d')!
  // Copied in the same call as the render and without scaling, so stage positions fit while the
  // canvas has one pixel for each stage pixel.
  pen.drawImage(stage.canvas, x, y, width, height, 0, 0, width, height)
  const { data } = pen.getImageData(0, 0, width, height)
  let [count, red] = [0, 0]
  for (let i = 0; i < data.length; i += 4) {
    // Four bytes a pixel: red, green, blue, alpha. Black gives 0 and pure red 255, so red letters
    // are in both counts.
    if (data[i] + data[i + 1] + data[i + 2] > 200) count++
    // Low green tells red from white; blue is not looked at.
    if (data[i] > 150 && data[i + 1] < 80) red++
  }
  return { count, red }
}

/**
 * Gives the label back with its own type, so that a test can make and show it in one expression.
 */
function show<T extends Label | BitmapLabel>(label: T, x = 0, y = 0): T {
  label.x = x
  label.y = y
  return stage.root.addChild(label)
}

/**
 * The position is used as one in the window, without adding the canvas's own place, so stage
 * positions hit while the canvas starts at the window's corner, unscaled. The release goes to the
 * window, not to the canvas.
 */
function tap(x: number, y: number): void {
  const at = { clientX: x, clientY: y, pointerId: 1, bubbles: true, button: 0 }
  stage.canvas.dispatchEvent(new PointerEvent('pointerdown', at))
  window.dispatchEvent(new PointerEvent('pointerup', at))
}

describe('label', () => {
  test('sizes are right at once, on the stage or not', () => {
    const label = new Label('江湖')
    label.size = 40
    expect([label.textHeight, label.width, label.height]).toEqual([40, label.textWidth, 40])
    const { textWidth } = label
    label.text = '江湖江湖'
    expect(label.width).toBeCloseTo(textWidth * 2, -1)
    label.width = textWidth
    expect([label.numLines, label.height]).toEqual([2, 80])
    label.wordWrap = false
    expect(label.numLines).toBe(1)
    label.text = null as never
    expect([label.text, label.textWidth, label.textHeight]).toEqual(['', 0, 0])
  })

  test('draws where its alignment says', () => {
    const label = show(new Label('HHH'), 100, 100)
    Object.assign(label, { size: 20, width: 200, height: 100, textAlign: 'right', verticalAlign: 'bottom' })
    expect(inkIn(100, 100, 100, 100).count).toBe(0)
    expect(inkIn(250, 180, 50, 20).count).toBeGreaterThan(50)
    label.text = ''
    expect(inkIn(100, 100, 200, 100).count).toBe(0)
  })

  test('a place narrower than the text makes it higher', () => {
    const label = new Label('aaa aaa aaa aaa')
    // NaN leaves the height open, so that it follows the wrapped text.
    label.setLayoutSize(label.textWidth / 2, Number.NaN)
    expect(label.numLines).toBeGreaterThan(1)
    expect(label.height).toBe(label.textHeight)
  })

  test('runs keep their colours, and a tap on a link tells its name', () => {
    const label = show(new Label())
    label.textFlow = new HtmlTextParser().parser(
      "<font color=#ff0000 size=40>HHH</font><a href='event:copy_1'>HHH</a>",
    )
    const [first, second] = label.getLines()[0].elements
    // Rounded down here and up in the next check, so that a pixel column shared by both runs
    // counts for neither.
    expect(inkIn(0, 0, Math.floor(first.width), 40).red).toBeGreaterThan(50)
    expect(inkIn(Math.ceil(first.width), 0, 100, 40).red).toBe(0)
    const heard: string[] = []
    label.addEventListener(LinkEvent.LINK, (event: LinkEvent) => heard.push(event.text))
    tap(first.width / 2, 20)
    tap(first.width + second.width / 2, 20)
    expect(heard).toEqual(['copy_1'])
    label.text = 'plain'
    expect(label.textFlow).toBeNull()
    tap(10, 10)
    expect(heard).toHaveLength(1)
  })

  test('another colour shows at once, also in runs that have none of their own', () => {
    const labels = [show(new Label('HHH')), show(new Label(), 0, 50)]
    labels[1].textFlow = [{ text: 'HHH', style: { bold: true } }]
    stage.render()
    for (const label of labels) label.textColor = 0xff0000
    for (const { y } of labels) expect(inkIn(0, y, 60, 40).red).toBeGreaterThan(20)
  })

  test('texts too long for one texture are drawn to their end', () => {
    // 150 lines of 30 + 2 make 4800, more than two tiles of 2048 when the picture has one pixel
    // for each stage pixel. Moved up by 3600, the text ends near 1200: ink is sought from 1160 to
    // 1200, and there must be none from 1210 on.
    const label = show(new Label(Array(150).fill('H').join('\n')), 0, -3600)
    Object.assign(label, { size: 30, lineSpacing: 2 })
    expect(inkIn(0, 150 * 32 - 3600 - 40, 40, 40).count).toBeGreaterThan(20)
    expect(inkIn(0, 150 * 32 - 3600 + 10, 40, 40).count).toBe(0)
  })

  test('many texts share few pictures, and none is left behind', () => {
    // Labels i and i + 100 have the same words and size, so 120 labels need 100 different
    // pictures. The round is part of the words, so that no picture of an earlier round can serve.
    const fill = (round: number) => {
      const labels = Array.from({ length: 120 }, (_, i) => {
        const label = show(new Label(`${round} 号 ${i % 100}`), (i % 6) * 120, Math.floor(i / 6) * 26)
        label.size = i % 2 ? 20 : 26
        return label
      })
      stage.render()
      stage.root.removeChildren()
      dropIdlePictures()
      return labels
    }
    // The first round brings the shared textures into being; what counts is growth after it.
    fill(0)
    const before = Texture.liveCount
    let labels: Label[] = []
    for (let round = 1; round < 4; round++) labels = fill(round)
    expect(Texture.liveCount).toBe(before)

    const counter = show(new Label())
    for (let i = 0; i < 20; i++) {
      counter.text = `战力 ${i * 7919}`
      stage.render()
    }
    expect(Texture.liveCount).toBe(before)
    stage.root.removeChildren()
    // This label's picture was dropped after its round, so it has to be drawn anew, and none of
    // the words that once stood around it may show up.
    show(labels[119], 0, 0)
    expect(inkIn(0, 0, 40, 20).count).toBeGreaterThan(10)
    expect(inkIn(0, 30, 300, 100).count).toBe(0)
  })

  test('new words show in a group that is kept as one picture', () => {
    const group = stage.root.addChild(new DisplayContainer())
    group.cached = true
    const label = group.addChild(new Label('1'))
    // This count also renders the group, so its kept picture holds the 1 that the 8 must replace.
    const before = inkIn(0, 0, 30, 30).count
    label.text = '8'
    expect(inkIn(0, 0, 30, 30).count).toBeGreaterThan(before * 1.2)
  })

  test('new words show beside pictures', () => {
    const label = show(new Label('1'))
    stage.root.addChild(new Bitmap(plainTexture('#000'))).y = 100
    const before = inkIn(0, 0, 90, 30).count
    label.text = '888'
    expect(inkIn(0, 0, 90, 30).count).toBeGreaterThan(before * 3)
  })

  const brush = new URL(
    '../../node_modules/@expo-google-fonts/ma-shan-zheng/400Regular/MaShanZheng_400Regular.ttf',
    import.meta.url,
  )

  test('a font that arrives later shows in labels already drawn', async () => {
    const label = show(new Label('江湖 flow'))
    label.fontFamily = 'Late Font'
    // Drawn while the family is still unknown, so the width is that of a substitute. Nothing
    // touches the label afterwards: the font's arrival has to reach it by itself.
    stage.render()
    const before = label.width
    await mapFont('Late Font', brush.href)
    stage.render()
    expect(label.width).not.toBe(before)
  })

  test('a font that is only offered comes when a label needs it', async () => {
    const came = vi.fn()
    const offer = offerFont('Offered Font', brush.href).then(came)
    const label = show(new Label('江湖 flow'))
    stage.render()
    const before = label.width
    // Time in which the font could load. The label on the stage uses another family, so the offer
    // must stay unanswered.
    await new Promise((resolve) => setTimeout(resolve, 300))
    expect(came).not.toHaveBeenCalled()
    label.fontFamily = 'Offered Font'
    stage.render()
    await offer
    stage.render()
    expect(label.width).not.toBe(before)
  })
})

test('bitmap label: sizes, glyphs, and a released font', () => {
  // Codes 49 and 24180 are the letters 1 and 年, each a full square of 10 by 10 on the red page, so
  // both together give exactly 200 red pixels.
  const description = `info face="x" size=10
common lineHeight=12 base=10 scaleW=20 scaleH=10 pages=1
page id=0 file="x.png"
char id=49 x=0 y=0 width=10 height=10 xoffset=0 yoffset=1 xadvance=11 page=0
char id=24180 x=10 y=0 width=10 height=10 xoffset=0 yoffset=0 xadvance=10 page=0`
  const label = new BitmapLabel()
  label.text = '1年'
  expect(label.textWidth).toBe(0)
  const font = new BitmapFont(plainTexture('#f00', 20, 10), description)
  label.font = font
  expect([label.textWidth, label.textHeight, label.width]).toEqual([21, 12, 21])
  label.letterSpacing = 4
  // 11 + 10 and one gap of 4: no spacing follows the last letter.
  expect(label.textWidth).toBe(25)
  show(label)
  expect(inkIn(0, 0, 40, 12).red).toBe(200)
  font.texture.dispose()
  // New text makes the label look up its glyphs again, now in a disposed texture: it has to show
  // nothing and must not throw.
  label.text = '1'
  expect(inkIn(0, 0, 40, 12).red).toBe(0)
})

test('lettering shows in its own font, and in that of all texts while the file is missing', async () => {
  const url = new URL(
    '../../node_modules/@expo-google-fonts/ma-shan-zheng/400Regular/MaShanZheng_400Regular.ttf',
    import.meta.url,
  )
  const missing = vi.spyOn(console, 'warn').mockImplementation(() => {})
  const look: Lettering = { size: 40, colours: ['#f00', '#f00'], spacing: 10 }
  const widthIn = async (name: string, load: () => Promise<ArrayBuffer>) => {
    const label = show(new BitmapLabel())
    label.font = await LetteredFont.create(name, 'Letters', load, look)
    label.text = '江 ll'
    expect(inkIn(0, 0, 40, 60).red).toBeGreaterThan(100)
    stage.root.removeChild(label)
    return label.width
  }
  // This load fails, so the width is that of the substitute letters. A different width in the
  // second run proves that the file's own font was used there.
  const without = await widthIn('lost_fnt', () => Promise.reject(new Error('gone')))
  expect(missing).toHaveBeenCalledOnce()
  expect(await widthIn('title_fnt', async () => (await fetch(url)).arrayBuffer())).not.toBe(without)
  missing.mockRestore()
})

describe('editable text', () => {
  // Covers 100 to 400 across and 200 to 240 down. The middle alignment puts the line's centre at
  // 220, where the tests tap.
  function field(): EditableText {
    const text = show(new EditableText(), 100, 200)
    Object.assign(text, { width: 300, height: 40, size: 30, verticalAlign: 'middle' })
    stage.render()
    return text
  }
  // Asked anew at each use, since the focus moves between the input and the page's body.
  const pageField = () => document.activeElement as HTMLInputElement

  test('a tap opens a page input over the text; what is typed arrives cleaned', async () => {
    const text = field()
    text.accepts = '0-9'
    text.maxLength = 3
    const heard: string[] = []
    for (const type of [Event.FOCUS_IN, Event.CHANGE, Event.FOCUS_OUT])
      text.addEventListener(type, () => heard.push(type))
    tap(150, 220)
    expect([text.focused, pageField().tagName, pageField().inputMode]).toEqual([true, 'INPUT', 'numeric'])
    const place = pageField().getBoundingClientRect()
    const stagePlace = stage.canvas.getBoundingClientRect()
    expect(place.left - stagePlace.left).toBeCloseTo(100, 0)
    expect(place.width).toBeCloseTo(300, 0)
    expect((place.top + place.bottom) / 2 - stagePlace.top).toBeCloseTo(220, -1)

    // What a phone sends after a tap must not close the keyboard again.
    expect(stage.canvas.dispatchEvent(new MouseEvent('mousedown', { cancelable: true }))).toBe(false)

    // The letters a and b are not accepted, and 4 and 5 exceed the length of 3. What is refused
    // raises no event, so three changes are heard.
    await userEvent.keyboard('1a2b345')
    expect([text.text, pageField().value]).toEqual(['123', '123'])
    // While the page input shows the words, the stage must not draw them a second time.
    expect(inkIn(100, 200, 300, 40).count).toBe(0)
    tap(600, 900)
    expect([text.focused, document.activeElement]).toEqual([false, document.body])
    expect(inkIn(100, 200, 300, 40).count).toBeGreaterThan(50)
    expect(heard).toEqual([Event.FOCUS_IN, Event.CHANGE, Event.CHANGE, Event.CHANGE, Event.FOCUS_OUT])
  })

  test('a tap sets the caret; otherwise all is chosen, to be typed over', () => {
    const text = field()
    text.text = 'lililili'
    stage.render()
    text.setFocus()
    expect([pageField().selectionStart, pageField().selectionEnd]).toEqual([0, 8])
    tap(600, 900)
    // Both halves read "lili" and are equally wide, so the middle of the text is the place after
    // the fourth letter.
    tap(100 + text.textWidth / 2, 220)
    expect([pageField().selectionStart, pageField().selectionEnd]).toEqual([4, 4])
  })

  test('an input method is left in peace until it is done', () => {
    const text = field()
    text.maxLength = 2
    text.setFocus()
    const input = pageField()
    // Until the composition ends, neither side may be corrected: seven letters stand although two
    // are allowed. The limit is applied at the end and cuts three letters to two.
    input.dispatchEvent(new CompositionEvent('compositionstart'))
    input.value = 'jianghu'
    input.dispatchEvent(new InputEvent('input', { isComposing: true }))
    expect([text.text, input.value]).toEqual(['', 'jianghu'])
    input.value = '江湖路'
    input.dispatchEvent(new CompositionEvent('compositionend'))
    expect([text.text, input.value]).toEqual(['江湖', '江湖'])
    text.text = 'a text much too long for its field, which stays in one line'
    expect([text.numLines, text.width]).toEqual([1, 300])
  })

  test('a password is masked and known to the browser, also before anyone types', () => {
    const text = field()
    text.masked = true
    text.autocomplete = 'current-password'
    // The input is in the page before the field has the focus; the value and event below arrive
    // without it, as when a browser fills in a password.
    const input = document.querySelector<HTMLInputElement>('input[name=current-password]')!
    expect([input.type, input.autocomplete]).toEqual(['password', 'current-password'])
    input.value = 'secret'
    input.dispatchEvent(new InputEvent('input'))
    expect(text.text).toBe('secret')
    expect(text.getLines()[0].elements[0].text).toBe('••••••')
  })

  test('leaving the stage takes the page input along', () => {
    const text = field()
    const left = vi.fn()
    text.addEventListener(Event.FOCUS_OUT, left)
    text.setFocus()
    const input = pageField()
    stage.root.removeChild(text)
    // The clean-up may wait for the next frame, so it is judged after one.
    runFrame()
    expect([left.mock.calls.length, input.isConnected, text.focused]).toEqual([1, false, false])
  })
})
