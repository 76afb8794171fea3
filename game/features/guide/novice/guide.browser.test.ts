/*
 * Tests which guide a player's record leads to, and whether the home is built on the way. The
 * series are replaced by single steps that note their own bit, so the choice can be seen without
 * showing a guide. The second test pins the length of the fight and the place of its report, so
 * both numbers change with the steps in that list.
 */
import { expect, test, vi } from 'vitest'
import { setOption } from '../../../../framework/runtime/options'
import { UserInfoService } from '../../../core/player/userInfoService'
import { playAs } from '../../../core/testing'
import { GuideBit } from '../../../shared/guideBits'
import { testFeature } from '../../../ui/featureTest'
import { FinishStep } from '../steps/flowSteps'
import { ReportStep } from '../steps/reportStep'
import { guideArray, series } from '../steps/series'
import { Guide } from './guide'
import { fight } from './story'

const { pass } = testFeature(null, ['guide'], ['guide', 'param'])

test('those before the home are shown first; whatever is to be shown, the home is built once', async () => {
  // What it does besides at its first reading is not about guides.
  vi.spyOn(UserInfoService.prototype, 'info', 'get').mockReturnValue(null as never)
  const begun: GuideBit[] = []
  series.lists = Object.fromEntries(
    guideArray.map((bit) => [bit, () => [new FinishStep(() => begun.push(bit))]]),
  )
  const { video, name, fight2, collect } = GuideBit
  const story = video | name | fight2
  // Gives the number of builds, then the bits begun; the splice empties the shared list for the
  // next call.
  const enter = async (guide: number, hasHome: boolean) => {
    playAs({ guide })
    const build = vi.fn()
    Guide.execute(guide, hasHome ? build : undefined)
    await pass(50)
    return [build.mock.calls.length, ...begun.splice(0)]
  }
  expect(await enter(0, true)).toEqual([0, video])
  expect(await enter(video | name, true)).toEqual([0, fight2])
  expect(await enter(story, true)).toEqual([1])
  // Without a builder the home is there already, so the next guide begins instead of the series
  // ending.
  expect(await enter(story, false)).toEqual([0, collect])
  expect(await enter(2047, true)).toEqual([1])
  setOption('skipGuide', '1')
  expect(await enter(0, true)).toEqual([1])
  setOption('skipGuide')
})

test('the report stands where whoever skips the fight is led to', () => {
  const steps = fight()
  // Index 57 of 61 leaves three steps behind the report: the last two scenes and the one for the
  // home.
  expect([steps.length, steps.findIndex((step) => step instanceof ReportStep)]).toEqual([61, 57])
})
