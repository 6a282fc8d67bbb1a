import { errorText } from './validate'

type Field = 'errmsg' | 'msg' | 'message'

/** What to tell the user about a failure: the lost network first, then the first text that it carries. */
export function failureText(failure: unknown, fallback = '', fields: Field[] = ['errmsg', 'msg']) {
  const record = (failure ?? {}) as Partial<Record<Field, string>>
  return errorText(record) || fields.map((field) => record[field]).find(Boolean) || fallback
}
