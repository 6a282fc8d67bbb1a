/*
 * Builds a list of ticket print jobs: `cases` takes the sample tickets and adds one job for each
 * combination of order, configuration, amount, extra and print type. That makes 3 × 2 × 2 × 3 × 6
 * = 216 jobs after the samples. Type 6 goes to the custom builder, types 1 to 5 to the fixed one.
 * `drawTicket` is exported alongside, so one import gives both the jobs and the drawing.
 */
import { sampleTickets } from '@/../sim/printer/samples'
import { buildFixedTicketJob } from '@/print/fixedTicket'
import { buildCustomTicketJob } from '@/print/customTicket'
export { drawTicket } from '@/../sim/printer/drawTicket'
const sig = 'data:image/png;base64,iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg=='
const base: any = { order_sn: 'LXD0007178000000042', project_title: '深圳地铁十三号线二期工程土石方外运项目部', dump_company: '深圳市宏达土石方工程有限公司', car_plate_number: '粤B12345', carhopper: '10.6', captain_name: '陈大伟', car_company: '深圳市宏达土石方运输有限公司车队', driver_name:'李志强', manager_out:{username:'欧阳小明'}, is_assign:1, muckplace:'深圳市宝安区海上田园渣土受纳场', mucktype:'建筑垃圾', price: 1300.5, work_type:3, workTypeDate:'2026-12-28', create_time:'2026-12-28 09:12:40', finish_time:'2026-12-28 09:48:05' }
const tons = { ...base, car_plate_number:'粤BD12345', carhopper:0, in_weight:15.2, out_weight:47.7, order_remark:'车厢后挡板有裂缝，已提醒司机，下次进场前必须修好，否则不予放行，请各位同事留意检查并记录在案，谢谢大家配合' , digger_name:'挖机3号', extra_digger_info:'{"diggerNumber":"WJ-3"}', out_hopper_status:2, customized_title:'夜间'}
const cfg: any = { printTemplate:{}, print:{printCount:2,printSlagType:1,printSoilType:1,printDriver:0}, in_out:{}, work:{showWorkType:1} }
/**
 * `print` is merged, so printCount stays 2 while printDriver turns from 0 to 1; in_out and work
 * are replaced whole.
 */
const all: any = { ...cfg, print:{...cfg.print,printDriver:1,printRemark:1,printCarStatus:1,digger:1,print_fill_open:1}, in_out:{diyContentSwitch:1,diggerManage:1}, work:{showWorkType:0} }
const cols = ['couplet','calculate','muckplace','mucktype','diyContent','carteam','driver','price','work','manager_out_name','outtime','printtime','remark','intime','in_muckplace','carboss','hopper','operatorName','digger']
/**
 * List a has 23 names, b 20 and c 4. `reverse` works in place, so `slice` copies first and `cols`
 * keeps its order.
 */
const own: any = { ...cfg, print:{printCount:3,printAllot:{a1:'工地联',a2:'司机联'}}, checkedPrintData:{ a: ['projecttitle','carplate','sn','dump_company',...cols], b:['sn',...cols.slice().reverse()], c:['carplate','outtime','printtime','muckplace']} }
export function cases() {
  const list: any[] = sampleTickets()
  const orders: any = { base, short: {...base, car_company:'宏达车队', muckplace:'东湖渣土场', dump_company:'宏达土方'}, tons }
  for (const [o, order] of Object.entries<any>(orders)) for (const [c, siteConfig] of Object.entries<any>({cfg, all}))
    for (const amount of [0, 1]) for (const extra of ['plain','stamp','logo'])
      for (const print_type of [1,2,3,4,5,6]) {
        // The spreads copy order and print, so one case's amount or print_type stays out of the
        // shared constants. Type 6 takes `own` whichever configuration the loop is at.
        const source: any = { order:{...order, amount, ext_related:{ manageSignBase64: extra==='logo'?sig:'' }}, siteConfig: print_type===6?own:{...siteConfig, print:{...siteConfig.print, print_type}}, operatorName:'赵敏', logoBase64: extra==='logo'?sig:'', siteCreator:{config: extra==='stamp'?'{"order_type":1}':'{}'} }
        // The first name is `T1 base cfg #1 plain`: amount counts from 0, the name from 1.
        list.push({ name:`T${print_type} ${o} ${c} #${amount+1} ${extra}`, job: print_type===6?buildCustomTicketJob(source):buildFixedTicketJob(source) })
      }
  return list
}
