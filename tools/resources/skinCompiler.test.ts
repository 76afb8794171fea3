/*
 * Runs small skin sources through `compileSkin` and compares the members, references and faults
 * that come out. The tests go through `compile`, which wraps a fragment in an ASkin and gathers
 * faults as "line: what"; only the one about inheritance calls the compiler itself, as it needs
 * whole sources with their bases.
 */
import { expect, test } from 'vitest'
import { compileSkin } from './skinCompiler'

function compile(inside: string, attributes = '') {
  const faults: string[] = []
  const source = `<?xml version="1.0"?>\n<e:Skin class="ASkin" ${attributes} xmlns:e="ui" xmlns:ombrel="ombrel">\n${inside}\n</e:Skin>`
  const compiled = compileSkin(source, 'ASkin', (line, what) => faults.push(`${line}: ${what}`))
  return { ...compiled, faults }
}

test('elements, parts, layouts and inner skins become members of the layout file', () => {
  const { skins, faults, references } = compile(
    `<e:Group id="box" width="50%" height="80">
       <e:layout><e:HorizontalLayout gap="4"/></e:layout>
       <e:Image source="a_png" scale9Grid="1,2,3,4"/>
       <ombrel:Button id="ok" label="common@ok"><e:Skin class="OkSkin"><ombrel:Label id="labelDisplay" textColor="0x00ff01"/></e:Skin></ombrel:Button>
     </e:Group>
     <e:Scroller><ombrel:List itemRendererSkinName="RowSkin"/></e:Scroller>`,
    'width="100"',
  )
  expect(faults).toEqual([])
  // The label belongs to OkSkin alone, so it is missing from the parts and members of ASkin.
  expect(skins.OkSkin).toEqual({
    $sC: '$eSk',
    $bs: { $eleC: ['labelDisplay'] },
    $sP: ['labelDisplay'],
    labelDisplay: { $t: 'ombrel.Label', textColor: 0x00ff01 },
  })
  // Elements without an id are numbered as they are met: the layout is _1, the image _2, the
  // scroller _3 and its list _4. They stay out of $sP, which lists ids given in the source.
  expect(skins.ASkin).toEqual({
    $sC: '$eSk',
    $bs: { width: 100, $eleC: ['box', '_3'] },
    $sP: ['box', 'ok'],
    box: { $t: '$eG', percentWidth: 50, height: 80, layout: '_1', $eleC: ['_2', 'ok'] },
    _1: { $t: '$eHL', gap: 4 },
    _2: { $t: '$eI', source: 'a_png', scale9Grid: '1,2,3,4' },
    ok: { $t: 'ombrel.Button', label: 'common@ok', skinName: 'OkSkin' },
    _3: { $t: '$eS', viewport: '_4' },
    _4: { $t: 'ombrel.List', itemRendererSkinName: 'RowSkin' },
  })
  // OkSkin is written inside the file and needs no looking up; RowSkin is only named, so it does.
  expect(references.map(({ kind, name }) => `${kind} ${name}`)).toEqual([
    'picture a_png',
    'text common@ok',
    'skin RowSkin',
  ])
})

test('states set properties and place elements before what always stands', () => {
  const { skins, faults } = compile(
    `<e:Image id="a" alpha="1" alpha.down="0.5" includeIn="down"/>
     <e:Image id="b" source.down="{data.icon}"/>
     <e:Image id="c" excludeFrom="up"/>`,
    'states="up,down"',
  )
  expect(faults).toEqual([])
  // Only b always stands, so $eleC holds nothing else. a is placed relative to b, which follows
  // it; nothing permanent follows c, so it gets position 1 and no neighbour. Excluding c from "up"
  // leaves it the other state, "down".
  expect(skins.ASkin).toMatchObject({
    $bs: { $eleC: ['b'], $sId: ['a', 'c'] },
    $s: {
      up: {},
      down: {
        $saI: [
          { target: 'a', property: '', position: 2, relativeTo: 'b' },
          { target: 'c', property: '', position: 1, relativeTo: '' },
        ],
        $ssP: [
          { target: 'a', name: 'alpha', value: 0.5 },
          { target: 'b', templates: ['hostComponent.data.icon'], chainIndex: [0], property: 'source' },
        ],
      },
    },
  })
})

test('a binding alone is a chain; among other text it says which pieces are chains', () => {
  const { skins } = compile(
    '<ombrel:Label id="a" text="{data.name}"/><ombrel:Label id="b" text="Lv.{data.lv}/{a.text}"/>',
  )
  // The second text falls into four pieces; those at 1 and 3, counted from 0, are chains.
  expect(skins.ASkin!.$b).toEqual([
    { $bd: ['hostComponent.data.name'], $bt: 'a', $bp: 'text' },
    { $bd: ['Lv.', 'hostComponent.data.lv', '/', 'a.text'], $bt: 'b', $bp: 'text', $bc: [1, 3] },
  ])
})

// Each row is a fragment and its fault. The second starts with an empty line and has its attribute
// on a line of its own, so the fault is at 5, where the attribute stands, and not at 4, where the
// tag opens.
test.each([
  ['<e:Imge/>', '3: <e:Imge> is unknown; perhaps e:Image'],
  ['\n<e:Image\n sorce="a_png"/>', '5: <e:Image> has no property "sorce"; perhaps source'],
  ['<e:Image alpha="half"/>', '3: alpha="half": it must be a number'],
  ['<ombrel:Label textAlign="middle"/>', '3: textAlign="middle": it must be one of left, center, right'],
  [
    '<ombrel:Label text="你好"/>',
    '3: text="你好": texts are locale keys like ui@close; put it into locate/zh_cn/',
  ],
  ['<e:Image alpha.down="1"/>', '3: there is no state "down"; name it in states="…" of <e:Skin>'],
  ['<e:Image><e:Group/></e:Image>', "3: <e:Image> can't hold <e:Group>; only groups and skins hold elements"],
  ['<e:Image id="a"/>\n<e:Image id="a"/>', '4: there is another element with the id "a"'],
  [
    '<ombrel:Label text="{hostComponnt.data.a}"/>',
    "3: {hostComponnt.data.a} must begin with data, hostComponent or an element's id",
  ],
])('%s is refused with its place and what would be right', (inside, fault) => {
  // Comparing the whole list also proves that one mistake brings no further faults with it.
  expect(compile(inside).faults).toEqual([fault])
})

test('broken XML is a fault with its line, not the end of the build', () => {
  // The pattern asks for digits, so a fault without a known line, told as "undefined: …", would
  // not pass.
  expect(compile('<e:Group>').faults[0]).toMatch(/^\d+: /)
})

test('a skin that extends others has their elements below its own, but for those that it replaces', () => {
  const eldest = `<?xml version="1.0"?>
<e:Skin class="EldestSkin" width="750" height="10" xmlns:e="ui">
  <e:Group id="ground"/>
  <e:Group id="grp_2"/>
</e:Skin>`
  const base = `<?xml version="1.0"?>
<e:Skin class="BaseSkin" extends="EldestSkin" height="1334" xmlns:e="ui">
  <e:Group id="grp_1">
    <e:Image id="bg"/>
    <e:Group id="bar"/>
  </e:Group>
  <e:Group id="grp_2"/>
</e:Skin>`
  const heir = `<?xml version="1.0"?>
<e:Skin class="HeirSkin" extends="BaseSkin" height="90" xmlns:e="ui">
  <e:Image id="img" source="a_png"/>
  <e:Image id="bg" source="b_png"/>
</e:Skin>`
  const faults: string[] = []
  const complain = (line: number | undefined, what: string) => void faults.push(`${line}: ${what}`)
  // Bases go from the nearest to the farthest.
  const { skins, references } = compileSkin(heir, 'HeirSkin', complain, base, eldest)
  expect(faults).toEqual([])
  // The width comes from the eldest, as nobody nearer sets one; height 90 wins over 1334 and 10.
  // grp_2 keeps the place it has in the eldest, and bg is replaced inside grp_1, so only img is
  // added at the end.
  expect(skins.HeirSkin).toMatchObject({
    $bs: { width: 750, height: 90, $eleC: ['ground', 'grp_2', 'grp_1', 'img'] },
    grp_1: { $eleC: ['bg', 'bar'] },
    bg: { source: 'b_png' },
  })
  // Lines are those in the heir's source, even for bg, which now stands in a group of its base and
  // is therefore met before img.
  expect(references).toMatchObject([
    { name: 'b_png', line: 4 },
    { name: 'a_png', line: 3 },
  ])
})
