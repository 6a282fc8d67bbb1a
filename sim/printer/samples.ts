import type { TicketOrder } from '@/api/endpoints/order'
import { buildCustomTicketJob } from '@/print/customTicket'
import { buildFixedTicketJob } from '@/print/fixedTicket'
import type { TicketConfig, TicketSource } from '@/print/ticketTexts'
import type { Job } from './drawTicket'

const picture = (width: number, height: number, shapes: string) =>
  `data:image/svg+xml;base64,${btoa(
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}">${shapes}</svg>`,
  )}`

const logo = picture(
  100,
  100,
  '<circle cx="50" cy="50" r="46" fill="none" stroke="#000" stroke-width="7"/><path d="M18 70 44 30l14 20 10-12 16 32z"/>',
)

const signature = picture(
  100,
  140,
  '<path d="M8 90C30 20 44 20 34 80s20-40 28-30-12 40 4 34 14-22 26-24" fill="none" stroke="#000" stroke-width="5"/>',
)

const order: TicketOrder = {
  order_sn: 'LXD0007178000000042',
  project_title: '滨江新城一期土石方工程',
  dump_company: '宏达土石方工程有限公司',
  car_plate_number: '粤B12345',
  carhopper: '18.00',
  captain_name: '陈大伟',
  car_company: '宏达车队',
  driver_name: '李志强',
  manager_out: { username: '王小明' },
  is_assign: 1,
  muckplace: '东湖渣土场',
  mucktype: '黄土',
  price: 300,
  work_type: 3,
  workTypeDate: '2026-03-12',
  create_time: '2026-03-12 09:12:40',
  finish_time: '2026-03-12 09:48:05',
}

const orderInTons: TicketOrder = {
  ...order,
  car_plate_number: '粤BD12345',
  carhopper: 0,
  in_weight: 15.2,
  out_weight: 47.7,
  out_hopper_status: 1,
  digger_name: '挖机3号',
  extra_digger_info: '{"diggerNumber":"WJ-0003"}',
  customized_title: '夜间运输',
  in_muckplace: '西山工地',
  order_remark: '车厢后挡板有裂缝，已提醒司机，下次进场前必须修好，否则不予放行',
}

const siteConfig: TicketConfig = {
  printTemplate: {},
  print: { printCount: 2, printSlagType: 1, printSoilType: 1, printDriver: 0 },
  in_out: {},
  work: { showWorkType: 1 },
}

const everyLine: TicketConfig = {
  ...siteConfig,
  print: {
    ...siteConfig.print,
    printDriver: 1,
    printRemark: 1,
    printCarStatus: 1,
    digger: 1,
    print_fill_open: 1,
  },
  in_out: { diyContentSwitch: 1, diggerManage: 1 },
}

const columns = (...names: string[]) => names.join(' ').split(' ')

const ownLayout: TicketConfig = {
  ...siteConfig,
  print: { printCount: 3, printAllot: { a1: '工地联', a2: '司机联', a3: '渣土场联' } },
  checkedPrintData: {
    a1: columns(
      'projecttitle carplate sn dump_company calculate muckplace mucktype carteam carboss driver',
      'price work manager_out_name intime outtime printtime couplet',
    ),
    a2: columns('projecttitle carplate sn calculate muckplace remark outtime couplet'),
    a3: columns('carplate calculate mucktype in_muckplace hopper digger diyContent printtime couplet'),
  },
}

const variants: Record<string, Partial<TicketSource>> = {
  'first print': {},
  'transport stamp': { siteCreator: { config: '{"order_type":1}' } },
  'reprint, signed, with logo': {
    order: { ...order, amount: 1, ext_related: { manageSignBase64: signature } },
    logoBase64: logo,
  },
  'in tons, every line': { order: orderInTons, siteConfig: everyLine, operatorName: '赵敏' },
}

export interface TicketSample {
  name: string
  job: Job
}

/** A job for every layout of a ticket, in its different forms. */
export function sampleTickets(): TicketSample[] {
  return Object.entries(variants).flatMap(([variant, changes]) => {
    const source = { order, siteConfig, ...changes }
    const fixed = [1, 2, 3, 4, 5].map((print_type) => {
      const print = { ...source.siteConfig.print, print_type }
      const job = buildFixedTicketJob({ ...source, siteConfig: { ...source.siteConfig, print } })
      return { name: `Layout ${print_type}, ${variant}`, job }
    })
    const own = buildCustomTicketJob({ ...source, siteConfig: ownLayout })
    return [...fixed, { name: `Own layout, ${variant}`, job: own }]
  })
}
