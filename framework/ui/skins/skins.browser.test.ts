/*
 * Builds real views from layout descriptions on a test stage and checks the parts, values,
 * bindings and states that come out. The tests share one stage, one fixture and the skins taken in
 * so far, so their order matters in places. Complaints on console.error are silenced and counted,
 * since a faulty description is meant to be reported there and not thrown. The last test damages
 * the fixture at random and asks only that nothing throws.
 */
import fc from 'fast-check'
import { afterAll, beforeAll, beforeEach, describe, expect, it, vi } from 'vitest'
import { Rect } from '../../../engine/display/geometry'
import type { Stage } from '../../../engine/display/stage'
import { newTestStage } from '../../../engine/display/testStage'
import { TileLayout } from '../../../engine/ui/layout'
import { registerClass } from '../../runtime/registry'
import '../../ombrel'
import { Component } from '../component'
import { JSONParseClass, skinRegistry } from './jsonParseClass'

let stage: Stage
const errors = vi.spyOn(console, 'error')
beforeAll(async () => {
  stage = await newTestStage()
})
beforeEach(() => {
  // Counts start at zero in each test, so a test can ask that nothing was complained about.
  errors.mockClear()
  errors.mockImplementation(() => {})
})
afterAll(() => stage.dispose())

/**
 * Data goes in before the skin name, so a skin that is built on that assignment already finds it.
 */
function view(skinName: string, data?: unknown): any {
  const made = new Component()
  if (data) made.data = data
  made.skinName = skinName
  return made
}

/**
 * The fixture that most tests use. "cb" and "g" are short forms that _alias maps to a skin name
 * and a rectangle. The elements "tiles" and "inner" are no parts and are reached only through the
 * layout and viewport that name them; "spare" is a part that no element list holds, and "badge"
 * joins the group only in the state "busy".
 */
const card = {
  _alias: { CardButtonSkin: 'cb', '1,2,3,4': 'g' },
  CardButtonSkin: { $sC: '$eSk', $bs: { width: 90, height: 40 } },
  CardSkin: {
    $sC: '$eSk',
    $path: 'resource/skins/card/CardSkin.exml',
    $bs: { width: 300, $eleC: ['grp', 'list'], $sId: ['badge'] },
    $sP: ['grp', 'lbl_name', 'btn', 'list', 'scr', 'spare', 'badge'],
    $s: {
      plain: {},
      busy: {
        $saI: [{ target: 'badge', property: 'grp', position: 2, relativeTo: 'btn' }],
        $ssP: [
          { target: 'btn', name: 'x', value: 50 },
          { target: 'lbl_name', templates: ['hostComponent.data.job'], chainIndex: [0], property: 'text' },
        ],
      },
    },
    $b: [
      { $bd: ['hostComponent.data.name'], $bt: 'lbl_name', $bp: 'text' },
      { $bd: ['Lv.', 'hostComponent.data.lv'], $bc: [1], $bt: 'btn', $bp: 'label' },
    ],
    grp: { $t: '$eG', $eleC: ['lbl_name', 'btn'], layout: 'tiles' },
    tiles: { $t: '$eTL', requestedColumnCount: 3 },
    lbl_name: { $t: 'ombrel.Label' },
    btn: { $t: 'ombrel.Button', skinName: 'cb', notice: 'common.close' },
    list: { $t: 'ombrel.List', itemRendererSkinName: 'cb', dataProvider: [1, 2] },
    scr: { $t: '$eS', viewport: 'inner' },
    inner: { $t: '$eG' },
    spare: { $t: '$eI', source: 'box_fund_2_', scale9Grid: 'g' },
    badge: { $t: '$eI', source: 'bg_fund_1_jpg' },
  },
}

// Stands ahead of the describe block, whose beforeAll takes in the first layout file.
it('says what is missing when no layout file was taken in', async () => {
  const { SkinParser } = await import('./jsonParseClass')
  new SkinParser().create('X', {} as never)
  expect(errors).toHaveBeenCalledTimes(2)
})

describe('a skin from a layout file', () => {
  // Gives away a copy, because the test with mutated files reads the fixture again later.
  beforeAll(() => JSONParseClass.setData(structuredClone(card) as never))

  it('gives its view all parts, with their values in the right form', () => {
    const { grp, lbl_name, btn, list, scr, spare } = view('CardSkin')
    expect(grp.children).toEqual([lbl_name, btn])
    expect(grp.layout).toBeInstanceOf(TileLayout)
    // The button says nothing of its width: 90 comes from CardButtonSkin, found through the short
    // name "cb".
    expect([btn.width, btn.notice]).toEqual([90, 'common.close'])
    expect(list.itemRendererSkinName).toBe(JSONParseClass.findSkin('CardButtonSkin'))
    expect(list.dataProvider.source).toEqual([1, 2])
    expect(scr.viewport.parent).toBe(scr)
    // The short source ending in "_" comes out with "png" added, and "g" as the rectangle 1,2,3,4.
    // The part exists although nothing shows it, hence the null parent.
    expect(spare).toMatchObject({ source: 'box_fund_2_png', scale9Grid: new Rect(1, 2, 3, 4), parent: null })
    expect(skinRegistry.paths['resource/skins/card/CardSkin.exml']).toBe(JSONParseClass.findSkin('CardSkin'))
    expect(errors).not.toHaveBeenCalled()
  })

  it('gives data to its parts for good, however often they leave the stage', () => {
    // The data stands in the description, so it is written once, when the skin is built, and
    // nobody would set it again after the part has left the stage.
    const title = { $t: 'ombrel.Component', skinName: 'CardButtonSkin', data: 'Cards' }
    const titled = { $sC: '$eSk', $bs: { $eleC: ['title'] }, $sP: ['title'], title }
    JSONParseClass.setData({ TitledSkin: titled } as never)
    const card = view('TitledSkin')
    stage.root.addChild(card)
    stage.root.removeChild(card)
    expect(card.title.data).toBe('Cards')
  })

  it('shows the data of its view and follows its state', () => {
    const card = view('CardSkin', { name: 'Lin', lv: 3, job: 'cook' })
    const { lbl_name, btn, grp, badge } = card
    expect([lbl_name.text, btn.label]).toEqual(['Lin', 'Lv.3'])
    // In this state the label follows data.job in place of data.name, and the badge is put right
    // before the button.
    card.setState('busy')
    expect([lbl_name.text, btn.x]).toEqual(['cook', 50])
    expect(grp.children).toEqual([lbl_name, badge, btn])
    // New data must reach the binding of the current state, so the label shows "smith" and not
    // "Su", while the button's own binding goes on.
    card.data = { name: 'Su', lv: 4, job: 'smith' }
    expect([lbl_name.text, btn.label]).toEqual(['smith', 'Lv.4'])
    // Going back undoes the overrides: x returns to 0 and the badge leaves the group.
    card.setState('plain')
    expect([btn.x, grp.children]).toEqual([0, [lbl_name, btn]])
  })
})

it('lets a later file replace a skin, and gives waiting views theirs', () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  // The skin is not known yet at this point; the view gets it when the file arrives.
  const waiting = view('a.b.LateSkin')
  JSONParseClass.setData({ 'a.b.LateSkin': { $sC: '$eSk', $bs: { width: 1 } } })
  expect(waiting.width).toBe(1)
  JSONParseClass.setData({ 'a.b.LateSkin': { $sC: '$eSk', $bs: { width: 2 } } })
  // The waiting view keeps the skin it was given, with width 1; only views made afterwards get the
  // new one.
  expect([waiting.width, view('a.b.LateSkin').width]).toEqual([1, 2])
  // Replacing works on the page too, because the namespaces and the earlier class there were put
  // up by mirrorOnPage itself.
  expect((globalThis as any).a.b.LateSkin).toBe(JSONParseClass.findSkin('a.b.LateSkin'))
})

// Tries names that already mean something: a function of the page, a path through a prototype, a
// browser class that is not registered, and members of views used as part and as property.
it('leaves what the page and the views have alone, and makes only registered classes', () => {
  const { fetch } = globalThis
  const wide = Object.prototype.toString
  JSONParseClass.setData({
    fetch: { $sC: '$eSk' },
    '__proto__.toString': { $sC: '$eSk' },
    OddSkin: {
      $bs: { $eleC: ['worker'], states: 5 },
      $sP: ['worker', 'own', 'setStage'],
      worker: { $t: 'Worker', width: 5 },
      own: { $t: 'Own', setStage: 5 },
      setStage: { $t: '$eG' },
    },
  })
  expect([globalThis.fetch, Object.prototype.toString]).toEqual([fetch, wide])
  // Registered after the file was taken in but before the first view, which is early enough, as
  // classes are looked up when the elements are made.
  class Own extends Component {}
  registerClass('Own', Own)
  const odd = view('OddSkin')
  expect(odd.own).toBeInstanceOf(Own)
  // An empty group stands in for the element whose class is not registered.
  expect(odd.worker.numChildren).toBe(0)
  for (const each of [odd, odd.own]) expect(each.setStage).toBeInstanceOf(Function)
  expect(errors.mock.calls).toContainEqual(['OddSkin, element "worker":', 'there is no class "Worker"'])
})

it('survives mutated files', () => {
  // Words to put in wrong places: the fixture's own keys, and names that skins, views or plain
  // objects have as members.
  const names = [
    ...Object.keys(card.CardSkin),
    'host',
    'states',
    '__proto__',
    'CardSkin',
    'constructor',
    'setStage',
    'children',
    '_children',
    'parent',
    'hostComponent',
    'invalidateSize',
    'x',
    'width',
    'data',
    'currentState',
    'layout',
    'mask',
    'elements',
  ]
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  const value = fc.oneof(
    fc.constantFrom(...names),
    fc.array(fc.constantFrom(...names), { maxLength: 3 }),
    fc.constantFrom(null, 0, -1, 1e9, '', true, [], {}, ['grp'], [['grp']], [null]),
    fc.string(),
  )
  const json = JSON.stringify(card.CardSkin)
  // Finds quoted strings, keys included, runs of digits, and arrays without arrays inside them.
  const places = [...json.matchAll(/"[^"]*"|\d+|\[[^[\]]*\]/g)]
  let name = 0
  fc.assert(
    fc.property(fc.array(fc.tuple(fc.nat(places.length - 1), value), { maxLength: 4 }), (changes) => {
      let text = json
      // Works from the back to the front, so a replacement does not shift the places that are
      // still to come.
      for (const [place, next] of changes.sort(([a], [b]) => b - a)) {
        const { index, 0: old } = places[place]
        text = text.slice(0, index) + JSON.stringify(next) + text.slice(index + old.length)
      }
      let file: any
      try {
        file = JSON.parse(text)
      } catch {
        // Many changes break the JSON itself, such as a number in place of a key. Those runs count
        // as passed.
        return
      }
      // A new name for each run, so that no run meets the skin of an earlier one.
      const skin = `Fuzz${name++}`
      JSONParseClass.setData({ [skin]: file })
      // Nothing is expected of the result from here on; the run fails only if a step throws.
      const made = view(skin, { name: 'Lin', lv: 3 })
      stage.addChild(made)
      made.validateNow()
      made.setState('busy')
      made.data = { name: 'Su' }
      made.validateNow()
      made.setState('plain')
      stage.removeChild(made)
    }),
    { numRuns: 1000 },
  )
})
