/** Sample data for the parts of the report that have no endpoint. */

export const sampleCount = { total: 300, carcount: 60, carHopperSum: 3000 }

export const sampleShifts = [{ title: '全部' }, { title: '白班' }, { title: '晚班' }]

export const sampleTiles = [
  { title: '示例一', total: 20 },
  { title: '示例二', total: 12 },
]

/** `stream`: the title of the order stream that the tiles open. */
export const sampleTabs = [
  { title: '工地工单统计', counted: '工地数' },
  { title: '司机工作流水', counted: '司机数', stream: '司机A' },
  { title: '车辆工单统计', counted: '车辆数', stream: '粤B12345' },
]
