/*
 * Drives the name box by its input and button, while a spy answers the confirm dialog and entries
 * in `answers` play the server. The tests look at which requests were told and whether the box is
 * still open. `answer` is shared by the whole module and keeps its last value, so the first test
 * relies on its initial no.
 */
import { expect, test, vi } from 'vitest'
import { netStatus } from '../../../../framework/net/errorTexts'
import { NetError } from '../../../../framework/net/netError'
import { setOption } from '../../../../framework/runtime/options'
import { ConfirmDialog } from '../../../../framework/ui/confirm'
import { UI } from '../../../../framework/ui/ui'
import { playAs } from '../../../core/testing'
import { boxNames, tapOn, testFeature } from '../../../ui/featureTest'
import { NameBox } from './nameBox'

/** What the player says when he is asked whether that is to be his name. */
let answer: 'yes' | 'no' = 'no'
const asked = vi.spyOn(ConfirmDialog.prototype, 'promise').mockImplementation(async function (
  this: ConfirmDialog,
) {
  UI.remove(this)
  return answer
})

const { answers, told, pass } = testFeature(null, ['guide'], ['name'])

async function open(sex: number): Promise<NameBox> {
  playAs({ uId: 7, uNa: '江无名', sex })
  const box = UI.openBox(new NameBox())
  await pass(50)
  return box
}

const ask = async (box: NameBox, name: string) => {
  box.input.text = name
  tapOn(box.btn_yes)
  await pass(50)
}

test('a name is suggested that fits, and only one that the server accepts closes the box', async () => {
  const box = await open(2)
  expect(box.input.text).toMatch(/(清霜|若水|红袖|烟萝|扶摇|晚晴|落雁|素心|青黛|疏影|挽月|凝香)$/)
  // None of these may get as far as the question. The last one ends in a lone surrogate, on which
  // encodeURIComponent would throw.
  for (const wrong of ['', '   ', '一二三四五六七', '<b>', '叶@', '100%', '叶\uD800']) await ask(box, wrong)
  expect(boxNames()).toEqual(['NameBox'])
  expect(asked).not.toHaveBeenCalled()
  const name = ' 叶\n知秋 '
  await ask(box, name)
  expect(told).toEqual([])
  answer = 'yes'
  await ask(box, name)
  // The request went out, but without an entry for it in `answers` the box has to stay.
  expect([told.length, boxNames()]).toEqual([1, ['NameBox']])
  answers['u.a'] = () => ({})
  await ask(box, name)
  expect(told.at(-1)).toBe(`u.a ${JSON.stringify({ name: encodeURIComponent('叶 知秋') })}`)
  expect(boxNames()).toEqual([])
})

test('whoever has chosen his name goes on though a broken connection took the answer', async () => {
  const box = await open(1)
  answer = 'yes'
  let times = 0
  answers['u.a'] = () => {
    // `times` is 0 on the first call, which throws, and 1 on the second, which answers. One tap
    // thus makes two requests.
    if (!times++) throw new NetError(netStatus.requestTimeout)
    return {}
  }
  await ask(box, '叶知秋')
  expect([times, boxNames()]).toEqual([2, []])
})

test('testers go on without a name', async () => {
  const box = await open(1)
  setOption('testGuide', '1')
  await ask(box, '叶知秋')
  // Reset before the expectation, since a failure there would skip it.
  setOption('testGuide')
  expect([told, boxNames()]).toEqual([[], []])
})
