/** The weapon that grows with its owner: how it looks at each level. A new form comes with every ten. */
const forms = 10
const levels = 100

const weapon = {
  id: 80001,
  name: '神兵',
  quality: Array.from({ length: levels + 1 }, (_, lv) => {
    const form = Math.min(forms, Math.floor(lv / 10) + 1)
    return { lv, icon: form, subIcon: form }
  }),
}
export default { 80001: weapon }
