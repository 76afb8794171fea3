/*
 * Plays short dialogues in the talk view and checks speaker, words, countdown and voice line by
 * line. A helper opens the view with a callback to watch and hands back a reader for what is on
 * the screen at that moment. Taps or passing time then drive the dialogue on, and the callback
 * shows when it is over.
 */
import { expect, test, vi } from 'vitest'
import { resources } from '../../../engine/resource/resourceManager'
import { audio } from '../../../framework/audio/audio'
import { display } from '../../../framework/runtime/display'
import { UI } from '../../../framework/ui/ui'
import { playAs, setTable } from '../../core/testing'
import { tapOn, testFeature } from '../featureTest'
import { GuideTalkView, type TalkRole } from './guideTalkView'

const { pass } = testFeature(null, ['npc'], ['npc', 'icon_adjust'])

async function open(talks: string[], roles?: TalkRole[], isTimed?: boolean) {
  const done = vi.fn()
  const view = UI.openBox(new GuideTalkView().setCallback(done), talks, roles, isTimed)
  await pass(50)
  // Reads the view anew at each call; a hidden name plate counts as no name, whatever text it
  // still holds.
  const line = () => {
    const { currentState, lbl_talk, grp_npcName, lbl_npcName, lbl_time } = view
    const name = grp_npcName.visible ? lbl_npcName.text : null
    return { side: currentState, words: lbl_talk.text, name, left: lbl_time.text }
  }
  return { view, done, line }
}

test('each line has its speaker, and the last tap tells once that all is said', async () => {
  playAs({ uId: 100_001, uNa: '燕小乙', sex: 1, skin: [1, 1, 1, 1, 1, 1] })
  setTable('monster', { 2001: { id: 2001, name: '恶虎', icon: 4 } })
  const roles = [
    { t: 4 },
    { t: 4, name: '蒙面人' },
    { t: -1 },
    { t: -2, name: '故人', skin: [2, 1], sex: 2 },
    { t: 2001 },
    { t: 5, isRight: true },
  ]
  // Seven lines for six roles: the last one has no speaker and must end up as 'aside'.
  const { view, done, line } = await open(['{name}！', 'b', 'c', 'd', 'e', 'f', 'g'], roles)
  const drawn = vi.spyOn(view.role_left, 'setRoleData')
  expect(line()).toEqual({ side: 'left', words: '燕小乙！', name: '药铺青姑', left: '' })
  // Opening has already shown the first line, so six taps lead through the other six.
  const seen = roles.map(() => {
    tapOn(view)
    const { side, name } = line()
    return `${side} ${name}`
  })
  expect(seen).toEqual(['left 蒙面人', 'right null', 'left 故人', 'left 恶虎', 'right null', 'aside null'])
  // Whoever stands there already is not drawn again.
  expect(drawn).toHaveBeenCalledTimes(2)
  // The monster's record has no skin, so one found here would be left over from the described
  // figure.
  expect(view.role_left.getRoleData()).not.toHaveProperty('skin')
  expect(done).not.toHaveBeenCalled()
  tapOn(view)
  // The first tap finds no line left and calls back, the second finds the callback already gone.
  tapOn(view)
  expect(done.mock.calls).toEqual([['finish']])
})

test('the button with which the scene behind is skipped stays free while somebody speaks there', async () => {
  const isOver = (view: GuideTalkView, y: number) => {
    let met = display.stage.hit(664, y)
    // The hit may be a part deep inside the view, so the way up through its parents decides.
    while (met && met !== view) met = met.parent
    return met === view
  }
  const story = await open(['a'], [{ t: 4 }], true)
  // In a story the topmost 150 belong to the scene: 69 lies within them, 300 below.
  expect([isOver(story.view, 69), isOver(story.view, 300)]).toEqual([false, true])
  UI.remove(story.view)
  const { view } = await open(['a'], [{ t: 4 }])
  expect(isOver(view, 69)).toBe(true)
})

test('a story goes on by itself, and a tap gives the next line its whole time', async () => {
  playAs({ uNa: '燕小乙' })
  const { view, done, line } = await open(['a', 'b'], [], true)
  expect(line()).toMatchObject({ words: 'a', left: '(9秒后跳过)' })
  await pass(8000)
  // The count starts at 9 and loses one each second, so eight ticks leave 1; the ninth would bring
  // the next line.
  expect(line()).toMatchObject({ words: 'a', left: '(1秒后跳过)' })
  tapOn(view)
  // Had the old clock gone on, the second line would be over long before these 8.9 seconds.
  await pass(8900)
  expect(line()).toMatchObject({ words: 'b', left: '(1秒后跳过)' })
  expect(done).not.toHaveBeenCalled()
  await pass(200)
  expect(done).toHaveBeenCalledOnce()
})

test('a line has its own voice or that of its speaker, and ends the one before', async () => {
  const known = vi.spyOn(resources, 'knows').mockImplementation((name) => /^(own|his)_mp3$/.test(name))
  const played = vi.spyOn(audio, 'playEffect').mockReturnValue({} as never)
  const stopped = vi.spyOn(audio, 'disposeEffect').mockImplementation(() => {})
  const { view } = await open(['guide@own', 'guide@none', 'c'], [{ music: 'his' }, { music: 'his' }])
  tapOn(view)
  tapOn(view)
  // 'own' is known and wins over the speaker's voice, 'none' is not and falls back to 'his', and
  // 'c' has neither.
  expect(played.mock.calls.map(([name]) => name)).toEqual(['own_mp3', 'his_mp3'])
  expect(stopped.mock.calls).toEqual([['own_mp3'], ['his_mp3']])
  known.mockRestore()
})
