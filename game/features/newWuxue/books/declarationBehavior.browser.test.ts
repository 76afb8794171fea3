/*
 * Checks that motions written as markup in the declarations table become a tween group on the
 * host, under the group's id. The behaviour is entered once without the `declar` option and once
 * with it, and the parsed steps are compared.
 */
import { expect, test } from 'vitest'
import { runFrame } from '../../../../engine/time/frame'
import { setOption } from '../../../../framework/runtime/options'
import { setTable } from '../../../core/testing'
import { DeclarationBehavior } from './declarationBehavior'

/**
 * The second item aims at a part that the host lacks; it must be dropped, so one item is expected
 * below.
 */
const text = `<w:Declarations xmlns:w="wing" xmlns:tween="tween" xmlns:e="ui">
  <tween:TweenGroup id="appear">
    <tween:TweenItem target="{book}">
      <tween:Set><tween:props><e:Object visible="{true}" x="{10}"/></tween:props></tween:Set>
      <tween:Wait duration="100"/>
      <tween:To duration="50"><tween:props><e:Object x="{20.5}"/></tween:props></tween:To>
    </tween:TweenItem>
    <tween:TweenItem target="{nobody}"/>
  </tween:TweenGroup>
</w:Declarations>`

test('motions written beside a layout play on its parts, and only when they are asked for', () => {
  setTable('declarations', { BookSkin: text })
  const host: any = { book: { x: 0, visible: false } }
  new DeclarationBehavior('BookSkin').enter(host)
  // Without this frame the missing group might only mean that it was not built yet.
  runFrame(true)
  expect(host.appear).toBeUndefined()
  setOption('declar', '1')
  const behaviour = new DeclarationBehavior('BookSkin')
  behaviour.enter(host)
  runFrame(true)
  expect(host.appear.items).toHaveLength(1)
  // Values in braces arrive as real booleans and numbers, and the steps keep the order of the
  // markup.
  expect(host.appear.items[0].path).toEqual([
    { set: { visible: true, x: 10 } },
    { wait: 100 },
    { to: { x: 20.5 }, ms: 50 },
  ])
  behaviour.exit()
  setOption('declar')
})
