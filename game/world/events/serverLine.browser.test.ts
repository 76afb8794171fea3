/*
 * Builds a bare group that serves both as the view and as its own skin parts, lets
 * `showServerLine` fill it, and taps on it to see whether the list of names shows.
 */
import { expect, test } from 'vitest'
import { TouchEvent } from '../../../engine/display/touch'
import { Group } from '../../../engine/ui/group'
import { Label } from '../../../framework/ui/widgets/labels'
import { useTexts } from '../../core/testing'
import { showServerLine } from './serverLine'

const line = (servers: number[]) => {
  useTexts()
  const view = new Group() as any
  for (const name of ['g_server', 'btn_server', 'grp_tips_server']) view.addChild((view[name] = new Group()))
  for (const name of ['lbl_server', 'lbl_server_des']) view[name] = new Label()
  view.disposeArr = []
  // A child of the button, so a tap on it counts only if the search climbs through the parents.
  const mark = view.btn_server.addChild(new Group())
  showServerLine(view, servers, view)
  const tap = (part: Group) => {
    part.dispatch(TouchEvent.TAP, true)
    return view.grp_tips_server.visible
  }
  return { view, mark, tap }
}

test('servers that fit are named, and more of them stand behind a question mark', () => {
  expect(line([1, 2]).view.btn_server.visible).toBe(false)

  const { view, mark, tap } = line([1, 2, 3, 4, 5, 6, 7, 8])
  expect([view.btn_server.visible, view.lbl_server.text]).toEqual([true, '参与区服数量:8'])
  expect(view.lbl_server_des.text).toContain('8区')
  // A tap on the mark turns the list on and off; one elsewhere can only hide it.
  expect([tap(view), tap(mark), tap(mark), tap(mark), tap(view)]).toEqual([false, true, false, true, false])
  for (const { dispose } of view.disposeArr) dispose()
  // The list was hidden by the last tap, so a listener still in place would show it now.
  expect(tap(mark)).toBe(false)
})
