import { getUserField } from '../../../core/player/userField'
import { FashionModel } from '../../../models/role/fashionModel'
import { FashionGrade, FashionSex, FashionType } from '../../../shared/growth/kinds'

/** In the order of the tabs. */
export const kinds = [
  { name: FashionType.HAIR, text: 'main@hair' },
  { name: FashionType.FACE, text: 'main@face' },
  { name: FashionType.CLOTHES, text: 'main@eqpos2' },
]

export const grades = Object.values(FashionGrade).filter((grade) => typeof grade === 'number' && grade > 0)

/** Costumes for events are there for those alone who have one. */
const isOffered = (model: FashionModel | null): model is FashionModel =>
  !!model?.c && (!model.c.limitScene || model.isActive)

/** Of a kind and grade, those that the player could wear first. `own`: also what was made for the other sex and is owned. */
export function costumesOf(kind: number, grade = 0, own = true): FashionModel[] {
  const ids = new Set([
    ...FashionModel.getFashionByType(grade, kind, getUserField('sex')),
    ...FashionModel.getFashionByType(grade, kind, FashionSex.MIXED),
    ...(own ? FashionModel.getActiveFashionByType(grade, kind) : []),
  ])
  return [...ids].map(FashionModel.get).filter(isOffered).sort(FashionModel.sortFunc)
}

export const asksToBeSeen = (model: FashionModel): boolean => model.canActive || !!model.p?.new

export const fitsSex = ({ c }: FashionModel): boolean =>
  c?.sex === FashionSex.MIXED || c?.sex === getUserField('sex')

/** What is worn of the kind, else the first of the best grade. */
export function defaultCostume(kind: number): number {
  const worn = FashionModel.getWear(kind)
  if (worn && FashionModel.get(worn)?.isActive) return worn
  for (const grade of grades) {
    const [first] = costumesOf(kind, grade, false)
    if (first) return first.id
  }
  return 0
}
