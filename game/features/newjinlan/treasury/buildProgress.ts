import { ProgressBar } from '../../../ui/widgets/progressBar'

/** What each quarter of the bar ends at. */
const marks = [0, 100, 200, 400, 800]

/** A bar on which the first steps are as long as the great ones at its end. */
export class JinLanBuildProgress extends ProgressBar {
  setRealValue(amount: number): void {
    const next = marks.findIndex((mark) => mark > amount)
    const [from = 0, to = 0] = [marks[next - 1], marks[next]]
    const share = next < 0 ? 1 : (next - 1 + (amount - from) / (to - from)) / (marks.length - 1)
    this.value = share * this.maximum
  }
}
