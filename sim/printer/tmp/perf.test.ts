/*
 * Times the fixed and the custom ticket builder on the same order and prints the milliseconds of
 * six rounds. It asserts nothing about speed, so it fails only when something throws.
 */
import { test } from 'vitest'
import { buildFixedTicketJob } from '@/print/fixedTicket'
import { buildCustomTicketJob } from '@/print/customTicket'
test('perf', () => {
  // Set after the imports have run, so the builders can find it when they are called but not while
  // their modules load.
  window.AppBaseConfig = { infoUrl: 'https://t.example.com' } as never
  const order: any = { order_sn: 'LXD0007178000000042', amount:1, project_title: '深圳地铁十三号线二期工程土石方外运项目部', dump_company: '深圳市宏达土石方工程有限公司', car_plate_number: '粤B12345', carhopper: 0, in_weight:15.2, out_weight:47.7, order_remark:'车厢后挡板有裂缝，已提醒司机，下次进场前必须修好，否则不予放行，请各位同事留意检查并记录在案，谢谢大家配合', captain_name: '陈大伟', car_company: '深圳市宏达土石方运输有限公司车队', manager_out:{username:'欧阳小明'}, is_assign:1, muckplace:'深圳市宝安区海上田园渣土受纳场', mucktype:'建筑垃圾', price: 1300.5, work_type:3, workTypeDate:'2026-12-28', create_time:'2026-12-28 09:12:40', finish_time:'2026-12-28 09:48:05' }
  const siteConfig: any = { printTemplate:{}, print:{printCount:3,printSlagType:1,printSoilType:1,printRemark:1}, in_out:{}, work:{}, checkedPrintData:{a:'projecttitle carplate sn dump_company calculate muckplace mucktype carteam carboss driver price work manager_out_name intime outtime printtime couplet remark'.split(' ')} }
  // `u` ends the first span and starts the second. Rounds are logged one by one because the early
  // ones include warm-up, which an average would hide.
  for (let r=0;r<6;r++) { const t=performance.now(); buildFixedTicketJob({order,siteConfig}); const u=performance.now(); buildCustomTicketJob({order,siteConfig}); console.log('fixed',(u-t).toFixed(2),'custom',(performance.now()-u).toFixed(2)) }
})
