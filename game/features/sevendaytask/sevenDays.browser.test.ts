import { newcomers } from '../../models/tasks/sevenDays'
import { sevendayTask } from '../../shared/growth/rows/sevendayTask'
import { testSevenDays } from '../../ui/tasks/sevenDays/testing'
import { SevenDayTaskView } from './sevenDayTaskView'

testSevenDays({
  event: newcomers,
  open: SevenDayTaskView.show,
  claim: 'ac.j',
  openBox: 'ac.v',
  // Those that are counted: what the player has become the client measures by itself.
  rows: Object.values(sevendayTask).filter(({ value1 }) =>
    ['monster', 'chouka', 'boss', 'pvp'].includes(value1),
  ),
})
