import { beforeEach, expect, test } from 'vitest'
import { cache } from '../../../framework/data/cache'
import { UI } from '../../../framework/ui/ui'
import { playAs } from '../../core/testing'
import type { LetterThread, Mail } from '../../shared/letters'
import { tapOn, testFeature } from '../../ui/featureTest'
import { MailDetailBox } from './mailDetailBox'
import { MailView } from './mailView'
import { NpcLetterView } from './npcLetterView'

const { answers, told, pass } = testFeature('letter', ['mail', 'npc', 'chat'], ['item', 'npc', 'system_info'])

const award = [{ propId: 485, num: 3 }]
const mail = (mId: number, fields: Partial<Mail>): Mail =>
  Object.assign({ mId, time: 1000 + mId, isAw: 0 as const, isRe: 0 as const }, fields)
let l: Mail[]
let sl: LetterThread[]

beforeEach(() => {
  playAs({ uId: 200_007, uNa: '沈青崖', lv: 30, sex: 1 })
  l = [mail(1, { title: '{name}<b>信', content: '甲' }), mail(2, { mtype: 701, award, isRe: 1 })]
  sl = [{ cId: 2, status: 1, info: [{ sId: 2, mId: 1, ts: 1000 }] }]
  answers['ml.a'] = () => ({ l, sl })
})

/** The server's news of the mailbox. */
const change = (): void => cache.set('Mail.getList', { l, sl })

async function open(tab?: string): Promise<any> {
  MailView.show(tab)
  MailView.show(tab)
  await pass(100)
  expect(UI.getUIComponentAll(MailView)).toHaveLength(1)
  return UI.getUIComponent(MailView)
}

const rows = (list: any): any[] => list.children

test('a tap reads a mail before it opens; its things are taken once, and then it can be deleted', async () => {
  const view = await open()
  // What is read still holds something.
  expect([view.btn_delete.enabled, view.btn_all.enabled, view.btn_all.tip.visible]).toEqual([
    false,
    true,
    true,
  ])
  // The newest first; words of others are no markup.
  expect(rows(view.list0).map(({ lbl_name }) => lbl_name.text)).toEqual(['初入江湖', '{name}<b>信'])
  answers['ml.b'] = ({ id }) => {
    l = l.map((each) => (each.mId === id ? mail(id, { title: each.title, isRe: 1 }) : each))
    change()
    return {}
  }
  tapOn(rows(view.list0)[1])
  tapOn(rows(view.list0)[1])
  await pass(100)
  expect(told.slice(1)).toEqual(['ml.b {"id":1}'])
  UI.remove(MailDetailBox)
  tapOn(rows(view.list0)[0])
  await pass(100)
  const box = UI.getUIComponent(MailDetailBox) as any
  expect([box.currentState, box.btn_get.label, box.btn_get.enabled]).toEqual(['item', '领取奖励', true])
  answers['ml.c'] = () => {
    l = [mail(1, { isRe: 1 }), mail(2, { mtype: 701, award, isRe: 1, isAw: 1 })]
    change()
    return { awds: [] }
  }
  tapOn(box.btn_get)
  tapOn(box.btn_get)
  await pass(100)
  expect(told.filter((each) => each.startsWith('ml.c'))).toHaveLength(1)
  expect([box.btn_get.label, box.btn_get.enabled, view.btn_all.enabled]).toEqual(['已领取', false, false])
  expect(view.btn_delete.enabled).toBe(true)
  // Gone from the server: the open box keeps its words.
  l = []
  change()
  expect([box.lbl_title.text, view.grp_no.visible]).toEqual(['初入江湖', true])
})

test('things that are only shown can neither be taken nor wait for it', async () => {
  l = [mail(3, { mtype: 701, award, btnIgnore: 1 })]
  const view = await open('unknown')
  expect([view.currentState, view.btn_all.enabled]).toEqual(['system', false])
  expect(MailDetailBox.show(3).btn_get.visible).toBe(false)
})

test('the player answers a letter with words of his choice, once, and then waits', async () => {
  const view = await open('msg')
  expect(view.currentState).toBe('npc')
  const [row] = rows(view.list1)
  expect([row.lbl_name.text, row.lbl_desc.text]).toEqual(['茶馆掌柜', '沈青崖，见字如晤...'])
  tapOn(row)
  await pass(100)
  const letters = UI.getUIComponent(NpcLetterView) as any
  expect(letters.currentState).toBe('normal')
  tapOn(letters.btn_back)
  expect([letters.currentState, letters.btn_back_1.label]).toEqual(['back', '不认得。他长什么模样？'])
  // Other news do not take the choice away.
  change()
  expect(letters.currentState).toBe('back')
  answers['nfa.h'] = ({ cId, mId }) => {
    const [{ info }] = sl as [LetterThread]
    sl = [{ cId, status: 2, info: [...info, { sId: 200_007, mId, ts: 2000 }] }]
    change()
    return {}
  }
  tapOn(letters.btn_back_2)
  tapOn(letters.btn_back_2)
  await pass(100)
  expect(told.filter((each) => each.startsWith('nfa'))).toEqual(['nfa.h {"cId":2,"mId":3}'])
  expect(letters.currentState).toBe('null')
  expect(rows(letters.list2).map(({ currentState }) => currentState)).toEqual(['npc', 'me'])
  // The last letter of all has nothing to answer.
  sl = [{ cId: 2, status: 1, info: [{ sId: 2, mId: 7, ts: 3000 }] }]
  change()
  expect([letters.currentState, letters.btn_back.visible]).toEqual(['normal', false])
})
