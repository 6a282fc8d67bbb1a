/*
 * Checks how photos and signatures get from the phone into the order. The simulated phone answers
 * `pickPhoto`, and the tests compare the parameters it was asked with to the photos that the order
 * then holds. One answer is held back to see that a photo stays with the truck it was taken for.
 * The signature test starts from a filled order and goes through deleting to signing anew.
 */
import { flushPromises } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { simulate } from '../../../../sim/testPlatform'
import { getNativeJSON } from '@/api/nativeStore'
import { Role } from '@/utils/roles'
import ScanOutField from './ScanOutField.vue'
import ScanOutPic from './ScanOutPic.vue'
import ScanOutPicSign from './ScanOutPicSign.vue'
import { openFields, second } from '@/components/releaseForm/testForm'

test('each source of a photo is asked in its own way', async () => {
  const { press, calls, order } = await openFields(
    simulate({ role: Role.siteAdmin }),
    [ScanOutPic, ScanOutField],
    {
      in_out: { signCardWatermark: { enable: '1' } },
    },
  )
  await press('手机拍车斗', '摄像头拍车斗', '添加车斗照', '添加车斗照', '添加场内照')
  await vi.waitFor(() => expect(order.orderInfo.sceneImg).toHaveLength(1))
  const more = { projectId: 101, notUploadnow: '1' }
  // The gate camera at an exit is source 4, and the last tap asks for a site photo with source 0.
  // Only the site photo carries a limit of one.
  expect(calls('pickPhoto').map(({ params }) => params)).toEqual([
    { ...more, source: '4', watermarkContent: '滨江新城（车斗照）' },
    { ...more, source: '0', max: 1, watermarkContent: '滨江新城(场内照)' },
  ])
  for (const { url, path } of [...order.orderInfo.extraImgPath, ...order.orderInfo.sceneImg])
    expect([url, path]).toEqual([expect.stringContaining('data:'), expect.stringContaining('.png')])
  // The chosen camera is stored on the phone under the key for exits.
  expect(await getNativeJSON('cameraTypeInfoKeyOut')).toEqual({ id: '4', title: '摄像头拍车斗' })
})

test('the gate uploads a hopper photo to which the phone gives no path', async () => {
  const { press, on, calls, order } = await openFields(simulate({ role: Role.siteAdmin }), [ScanOutPic])
  on('pickPhoto', () => ({ status: '0', data: 'picture' }))
  await press('添加车斗照')
  await vi.waitFor(() => expect(order.orderInfo.extraImgPath).toHaveLength(1))
  const [{ path }] = order.orderInfo.extraImgPath
  // The path has to be made up here, and the upload must use the same one as the order, or the
  // order would point to no picture.
  expect(calls('uploadPic')).toMatchObject([{ params: { pic: 'picture', path } }])
})

test('a photo that comes late belongs to no other truck', async () => {
  const { press, hold, order, scan } = await openFields(simulate({ role: Role.siteAdmin }), [ScanOutPic])
  const release = hold('pickPhoto')
  await press('添加车斗照')
  scan(second)
  release()
  await flushPromises()
  // Gives a wrongly kept photo time to arrive; an empty list checked at once would prove little.
  await new Promise((resolve) => setTimeout(resolve, 20))
  expect(order.orderInfo.extraImgPath).toEqual([])
})

test('a deleted signature is on no ticket', async () => {
  const { press, order, router } = await openFields(simulate({ role: Role.siteAdmin }), [ScanOutPicSign])
  // A signature sits in three fields of the order, and deleting must empty them all.
  order.MU_set_order_manageSignPath({ url: 'data:,', path: 'sign.png' })
  order.MU_set_order_manageSign('sign.png')
  order.MU_set_order_minmanageSign('small')
  await flushPromises()
  await press('删除签名')
  expect(order.orderInfo).toMatchObject({ manageSignPath: [], manageSign: '', minmanageSign: '' })
  await press('添加签名')
  expect(router.currentRoute.value.path).toBe('/scanOut/ScanOutSignatureNew')
})
