import { parseSync, Visitor } from 'vite'
import { type Faults, perhaps } from './faults'

interface Field {
  name: string
  line: number
  isDeclared: boolean
  /** Given by every skin of the class: neither optional nor hidden from the skin. */
  isSure: boolean
}

interface ViewClass {
  file: string
  /** What it extends: a class, or a mixin and what that takes. */
  bases: string[]
  skins: string[]
  fields: Field[]
}

/** Every component has it, and classes only say what it is for them. */
const given = new Set(['data'])

/**
 * Classes tell which parts of their skin they use by `declare`. Such a part must be in the skin, and a part written without
 * `declare` is a field of its own: it empties what the skin has put there as soon as a base class sets the skin.
 */
export class SkinParts {
  /** All, though small ones of several files are named alike. */
  private readonly classes: ViewClass[] = []
  private readonly byName = new Map<string, ViewClass>()

  constructor(
    /** The ids of each skin. */
    private readonly parts: ReadonlyMap<string, readonly string[]>,
  ) {}

  read(file: string, source: string): void {
    if (!source.includes('extends ')) return
    const lineAt = (index: number) => source.slice(0, index).split('\n').length
    new Visitor({
      ClassDeclaration: ({ id, superClass, body, start, end }) => {
        if (!id || !superClass) return
        const code = source.slice(start, end)
        const found: ViewClass = {
          file,
          bases: source.slice(superClass.start, superClass.end).match(/\w+/g) ?? [],
          skins: [...code.matchAll(/\bskinName = [^\n]*/g)]
            .flatMap(([line]) => [...line.matchAll(/'(\w+)'/g)].map(([, name = '']) => name))
            .filter((name) => this.parts.has(name)),
          fields: body.body.flatMap((member) => {
            if (member.type !== 'PropertyDefinition' || member.static || member.key.type !== 'Identifier')
              return []
            return {
              name: member.key.name,
              line: lineAt(member.start),
              isDeclared: !!member.declare,
              isSure: !member.optional && !member.accessibility,
            }
          }),
        }
        this.classes.push(found)
        this.byName.set(id.name, found)
      },
    }).visit(parseSync(file, source).program)
  }

  check(faults: Faults): void {
    const anywhere = new Set([...this.parts.values()].flat())
    for (const each of this.classes) {
      const skins = this.skinsOf(each)
      // Rows get their skins from their lists, so that only a name which no skin has is surely wrong.
      const isRow = !skins.length && this.isRow(each)
      for (const { name, line, isDeclared, isSure } of each.fields) {
        const lacking = skins.find((skin) => !this.parts.get(skin)!.includes(name))
        if (isDeclared && isSure && !given.has(name) && (lacking || (isRow && !anywhere.has(name)))) {
          const known = lacking ? this.parts.get(lacking)! : anywhere
          faults.add(each.file, line, `no part "${name}" in ${lacking ?? 'any skin'}${perhaps(name, known)}`)
        }
        if (!isDeclared && skins.some((skin) => this.parts.get(skin)!.includes(name)))
          faults.add(each.file, line, `"${name}" is a part of the skin: write "declare ${name}"`)
      }
    }
  }

  private isRow({ bases }: ViewClass): boolean {
    return bases.some((base) => {
      const found = this.byName.get(base)
      return found ? this.isRow(found) : base.endsWith('Item')
    })
  }

  /** Its own, or those that a base class sets. */
  private skinsOf({ skins, bases }: ViewClass): string[] {
    if (skins.length) return skins
    for (const base of bases) {
      const found = this.byName.get(base)
      const inherited = found ? this.skinsOf(found) : []
      if (inherited.length) return inherited
    }
    return []
  }
}
