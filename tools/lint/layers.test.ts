/*
 * Pins down the import rules without touching the disk: importsOf gets source text, and objection
 * gets paths that need not exist. The first test covers how imports are extracted, the table which
 * folder may load from which, and the last three the exceptions for types and packages. Refusals
 * are matched by a fragment of their wording, so a reworded message in objection can fail here.
 */
import { expect, test } from 'vitest'
import { importsOf, objection } from './layers'

test('every way to name a module is found, with its line', () => {
  const code = [
    "import { a } from './a'",
    "import type { B } from './b'",
    "import { type C } from './c'",
    "export * from './d'",
    "import './e'",
    "const f = () => import('./f')",
    "let g: import('./g').G",
  ].join('\n')
  // importsOf lists static imports first, then re-exports, then what it meets in the syntax tree,
  // so the order of the lines has to be restored.
  const found = importsOf('x.ts', code).sort((a, b) => a.line - b.line)
  expect(found.map(({ target, line, typeOnly }) => `${line} ${target}${typeOnly ? ' type' : ''}`)).toEqual([
    '1 ./a',
    '2 ./b type',
    '3 ./c type',
    '4 ./d',
    '5 ./e',
    '6 ./f',
    '7 ./g type',
  ])
})

test.each([
  ['engine/ui/label', 'engine/render/text', true],
  ['engine/ui/label', 'framework/runtime/events', false],
  ['framework/ui/component', 'engine/ui/group', true],
  ['game/core/request', 'game/models/prop', false],
  ['game/models/prop', 'game/ui/itemCell', false],
  ['game/home/home', 'game/battle/scene', true],
  ['game/battle/scene', 'game/scenes/city/city', false],
  ['game/boot/login', 'game/features/bag/bag', false],
  ['game/features/bag/bag', 'game/features/bag/cell', true],
  ['game/features/bag/bag', 'game/features/arena/arena', false],
  ['game/ui/itemCell', 'game/shared/item', true],
  ['game/shared/item', 'game/ui/itemCell', false],
  ['game/models/gems', 'game/shared/growth/equipment', true],
  ['game/models/gems', 'game/shared/growth/rows/gem', false],
  ['game/shared/growth/growth.ts', 'game/shared/growth/typical', false],
  ['server/features/growth', 'game/shared/growth/rows/gem', true],
  ['framework/net/socket', 'server/gameServer', false],
  ['framework/net/socket.test.ts', 'server/testing', true],
  ['framework/net/socket', 'server/testing', false],
  ['server/world/world', 'framework/data/cache', false],
  ['engine/time/clock', 'tools/site', false],
  ['tools/resources/build', 'framework/data/tableCodec', true],
  ['game/main.ts', 'game/boot/entry', true],
])('%s may import %s: %s', (file, target, allowed) => {
  // Each row is judged as a loading import of a source, not of a package; a refusal for whatever
  // reason counts as false.
  expect(objection(file, target, false, false) === undefined).toBe(allowed)
})

test('openers may know the types of a bundle, but not load it', () => {
  const [opener, mail] = ['game/core/openers/catalogue.ts', 'game/features/mail']
  expect(objection(opener, mail, true, false)).toBeUndefined()
  expect(objection(opener, mail, false, false)).toContain('lies above')
  // Outside the openers even a type counts by layer, and game/core lies below game/features.
  expect(objection('game/core/player/players.ts', mail, true, false)).toContain('lies above')
})

test('the server may know the types of the client, and only the engine PixiJS', () => {
  expect(objection('server/world/world', 'framework/net/envelope', true, false)).toBeUndefined()
  expect(objection('engine/render/node.ts', 'pixi.js', false, true)).toBeUndefined()
  // Taking only types makes no difference for PixiJS: engine/ui is refused either way.
  expect(objection('engine/ui/label.ts', 'pixi.js', true, true)).toContain('engine/render')
})

test('one file may know what the server answers, but not load it', () => {
  const [replies, routes] = ['game/core/net/replies.ts', 'server/routes']
  expect(objection(replies, routes, true, false)).toBeUndefined()
  expect(objection(replies, routes, false, false)).toContain('over the network')
  // The exception holds for server/routes alone, not for the modules behind it.
  expect(objection(replies, 'server/world/player', true, false)).toContain('over the network')
  expect(objection('game/core/net/requests.ts', routes, true, false)).toContain('over the network')
})
