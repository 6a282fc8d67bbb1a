/*
 * Draws one watermark item at a time from a fixed release and compares the members that matter for
 * that case. The last test covers the null that stands for no watermark.
 */
import { expect, test } from 'vitest'
import type { SiteConfig, WatermarkItem } from '@/utils/config'
import { zeroRecord } from './releaseOrder'
import { releaseWatermark } from './watermark'

/**
 * isAssign 0 goes with a leftover title '旧', so the muckPlace case shows that '自倒' wins over the
 * title. The array in sceneImg shows that a value which is not text prints as ''.
 */
const orderInfo = { ...zeroRecord(), plateNumber: '粤B12345', muckplace: '旧', isAssign: 0, sceneImg: [] }
const release = { orderInfo, watermarkVehicleCount: '' }
const draw = (name: string, item: WatermarkItem) => {
  const settings = { signCardWatermark: { enable: '1', items: { [name]: item } } }
  return releaseWatermark(release, settings as unknown as SiteConfig['in_out'])?.items
}

/**
 * x and y are not translated, so they should come out unchanged as numbers.
 */
const on = { enabled: 1, x: 10, y: 20 }

test.each<[string, WatermarkItem, object[]]>([
  [
    'plateNumber',
    { ...on, size: 24, color: '#fff', text: '车牌' },
    [{ type: '1', text: '粤B12345', fontSize: '24', x: 10 }],
  ],
  ['muckPlace', { ...on, bgColor: '#000', radius: 4 }, [{ text: '自倒', bgcolor: '#000', radius: '4' }]],
  ['vehicleCount', on, [{ text: '-' }]],
  ['carTeam', { enable: '1' }, [{ text: '' }]],
  ['sceneImg', on, [{ text: '' }]],
  ['logo', { ...on, type: '2' }, [{ type: '2', base64: '', x: 10, y: 20 }]],
  ['logo', { ...on, base64: 'aGk=' }, [{ type: '2', base64: 'aGk=' }]],
  ['plateNumber', { ...on, enabled: 0 }, []],
])('%s as %j', (name, item, expected) => {
  expect(draw(name, item)).toMatchObject(expected)
})

test('a site without the setting has no watermark', () => {
  expect(releaseWatermark(release, {} as SiteConfig['in_out'])).toBeNull()
})
