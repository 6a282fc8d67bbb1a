/**
 * Describes the machine form as data: how each line is labelled, limited and typed, and in which
 * order the lines come. `machineForm.ts` joins the two lists to fill the form, to compare it with
 * the stored machine and to find the first missing line, so a line's place here also decides whose
 * fault is told first. A key like `styleNumber` is looked up in the machine as `style_number`.
 */
export interface FormLine {
  /** The request's key; the server gives it back in snake case. */
  key: string
  /**
   * Also completes the message about a missing line, as in 请勾选挖机归属 for `own`.
   */
  label: string
  /** Follows the label in grey. */
  note?: string
  /**
   * An empty text then counts as missing; the text '0', a valid choice, does not.
   */
  required?: true
  /** Characters at most. */
  max?: number
  /** Without one, the user types a text. */
  kind?: 'amount' | 'code' | 'phone' | 'day' | 'days' | 'photo' | 'remark'
  /** Makes the line a choice of two: the values and their texts. */
  choices?: [value: string, text: string][]
}

const required = true

/**
 * `number`, `engine`, `styleNumber` and `brand` also need two characters; `faultOf` holds that
 * rule, not these lines.
 */
export const basicLines: FormLine[] = [
  { key: 'number', label: '挖机编号', note: '（不可修改）', max: 20, required },
  {
    key: 'own',
    label: '挖机归属',
    choices: [
      ['1', '自有'],
      ['2', '外请'],
    ],
    required,
  },
  {
    key: 'powerType',
    label: '动力类型',
    choices: [
      ['1', '柴油'],
      ['2', '电动'],
    ],
    required,
  },
  { key: 'company_name', label: '挖机归属公司', max: 20, required },
  { key: 'engine', label: '发动机编号', kind: 'code', max: 20, required },
  { key: 'machineEnvCode', label: '机械环保代码', max: 20 },
  { key: 'frame', label: '车架号', max: 20 },
  { key: 'styleNumber', label: '机型', max: 10, required },
  { key: 'brand', label: '品牌', max: 10, required },
  { key: 'tonnage', label: '吨位（kg）', kind: 'amount', max: 13, required },
  { key: 'bucket', label: '铲斗容量（m³）', kind: 'amount', max: 13, required },
  { key: 'factory_date', label: '出厂时间', kind: 'day', required },
  { key: 'bodyNumber', label: '机身（出厂）编号', max: 20 },
  { key: 'owner_name', label: '挖机机主', max: 6 },
  { key: 'contact_phone', label: '联系方式', kind: 'phone', max: 11 },
  {
    key: 'is_urea_filtration',
    label: '是否需要尿素过滤',
    choices: [
      ['1', '是'],
      ['0', '否'],
    ],
    required,
  },
  { key: 'full_photo_url', label: '挖机全身照', kind: 'photo', required },
  { key: 'dogtag_photo_url', label: '挖机铭牌照', kind: 'photo' },
]

/**
 * None of these is required, so an empty one doesn't keep the form from being sent.
 * `trvPlateEndDate` has no line of its own; `machineForm.ts` adds it to the keys.
 */
export const registrationLines: FormLine[] = [
  { key: 'aiGuardSerial', label: 'Quarrin序列号', max: 20 },
  { key: 'trvPlateNo', label: 'Terravo挖机专属号牌', max: 20 },
  { key: 'trvPlateStartDate', label: 'Terravo挂牌日期', kind: 'days' },
  { key: 'registerLocation', label: '登记使用地点', max: 20 },
  { key: 'remarks', label: '备注', kind: 'remark', max: 30 },
]
