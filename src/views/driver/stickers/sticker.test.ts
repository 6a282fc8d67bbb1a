/*
 * Checks faultOf by spoiling parts of a complete form. The first row lacks both plate and photo
 * and has a bad card number, which pins the plate as the first complaint.
 */
import { expect, test } from 'vitest'
import { faultOf } from './sticker'

const photo = { url: '', isImage: true, path: 'a' } as const

test.each([
  [{ plate: '', identityCard: '1', photos: [] }, '请添加车牌号码'],
  [{ identityCard: '110105194912310021', photos: [] }, '请正确输入身份证号码'],
  [{ photos: [] }, '请上传车贴照'],
  [{ identityCard: '  ' }, undefined],
  [{ identityCard: ' 11010519491231002x ' }, undefined],
])('an upload with %j is held up by %s', (changed, fault) => {
  expect(faultOf({ plate: '粤B12345', identityCard: '', photos: [photo], ...changed })).toBe(fault)
})
