import { type Faults, perhaps } from './faults'

const key = /'([A-Za-z]\w*\.[a-z]\w*)'/g
const heard =
  /\b(?:on(?:All)?(?:Before)?(?:Cache|Change)|getCache|cache\.get)(?:<[^(]*>)?\(\s*'([A-Za-z]\w*\.\w+)'/g

/** No server of ours has them, but others do. */
const elsewhere = ['StrangeTaleTask.getList']

/** Keys of the server's data. Whoever hears or reads one that nobody fills would wait for ever. */
export class BlockNames {
  /** How often each is named, beyond those who only hear or read it. */
  private readonly fillers = new Map<string, number>()
  private readonly hearers: [name: string, file: string, line: number][] = []

  read(file: string, source: string): void {
    const count = (name: string, by: number) => this.fillers.set(name, (this.fillers.get(name) ?? 0) + by)
    for (const [, name = ''] of source.matchAll(key)) count(name, 1)
    for (const { 1: name = '', index } of source.matchAll(heard)) {
      count(name, -1)
      this.hearers.push([name, file, source.slice(0, index).split('\n').length])
    }
  }

  check(faults: Faults): void {
    const known = new Set([...this.fillers].flatMap(([name, count]) => (count > 0 ? name : [])))
    for (const name of elsewhere) known.add(name)
    for (const [name, file, line] of this.hearers)
      if (!known.has(name)) faults.add(file, line, `nobody fills the block "${name}"${perhaps(name, known)}`)
  }
}
