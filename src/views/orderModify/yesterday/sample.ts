/** Lines named "NAME1", "NAME2" …, each with as many trips as its number, on top of `base`. */
const numbered = (name: string, length: number, base = 0) =>
  Array.from({ length }, (_, i) => ({ name: `${name}${i + 1}`, trips: base + i + 1 }))

function shift(title: string, muckTypes: number, fleets: number) {
  const groups = numbered('好土', muckTypes, 200).map((type) => ({ type, fleets: numbered('车队', fleets) }))
  return { title, groups, total: groups.reduce((sum, { type }) => sum + type.trips, 0) }
}

/** No server makes this report: every site shows the same made-up figures. */
export const sample = {
  date: '2026.03.01',
  overview: [
    { label: '工地开工数', text: '7' },
    { label: '完成工单数', text: '7063' },
    { label: '运土车辆数', text: '602' },
    { label: '总土方量', text: '127134' },
  ],
  sites: numbered('示例工地', 7).map(({ name }) => name),
  siteFigures: [
    { label: '完成工单数', text: '1009' },
    { label: '运土车辆数', text: '86' },
    { label: '总土方量', text: '18162' },
  ],
  orderCount: '1009',
  places: numbered('渣土场', 4),
  shifts: [shift('白班', 2, 5), shift('晚班', 3, 6)],
}
