export interface Truck {
  plate: string
  /** Title of its fleet; the sites know the same ones. */
  fleet: string
  /** Cubic metres. */
  hopper: string
  driver: { id: number; username: string; mobile: string }
}

const fleets = ['宏达车队', '顺通运输', '鹏程泥头车队', '金龙物流']
const hoppers = ['10.6', '11.6', '18', '20']
const plates = [
  '粤BD12345',
  '粤B68R21',
  '粤BDK3072',
  '粤B5G618',
  '粤BF90816',
  '粤B7719M',
  '粤BD88602',
  '粤B2K956',
]
const drivers = ['刘德福', '马国庆', '徐海涛', '邓志明', '谢永强', '唐建军', '曹伟', '彭小龙']

/** The trucks that go round between the sites and the dumping places. */
export const trucks = (): Truck[] =>
  plates.map((plate, i) => ({
    plate,
    fleet: fleets[i % fleets.length],
    hopper: hoppers[i % hoppers.length],
    driver: { id: [3, 22, 23][i] ?? 200 + i, username: drivers[i], mobile: `1390000${String(1001 + i)}` },
  }))
