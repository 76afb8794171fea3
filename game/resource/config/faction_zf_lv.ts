const formations = [1, 2]
const topLevel = 10
const mostMembers = 10

/** In hundredths of a percent, on top of 10000: each level and each member who stands by adds a little. */
const bonus = (lv: number, members: number) => 10_000 + lv * members * 10

const level = (id: number, lv: number) => ({
  id,
  lv,
  icon: id,
  wealth: 2000 * lv,
  ...Object.fromEntries(
    Array.from({ length: mostMembers - 1 }, (_, i) => [`${id}_${i + 2}`, bonus(lv, i + 2)]),
  ),
})

export default Object.fromEntries(
  formations.map((id) => [id, Array.from({ length: topLevel }, (_, i) => level(id, i + 1))]),
)
