/*
 * Tests the choice, amount and photo fields together, first on a bare page and then under
 * `useForm`, which points the user to a field. `fuelForm` gives each test a fresh record, the
 * fields bound to it and a mocked camera. What the user does shows up in the record, and changes
 * of the record redraw the fields.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { h, reactive } from 'vue'
import AmountInput from './AmountInput.vue'
import ChoiceField from './ChoiceField.vue'
import FormField from './FormField.vue'
import PhotoField from './PhotoField.vue'
import { useForm } from './useForm'

const fuels = [
  { id: 1, title: '柴油' },
  { id: 2, title: '汽油' },
]

function fuelForm() {
  const record = reactive({ fuel: 0, litres: '', photos: [] as { url: string }[] })
  const take = vi.fn(async () => ({ url: 'data:,pump' }))
  // A function and not a list, because it is mounted as the render function: it reads the reactive
  // record anew each time, so a change reaches the fields.
  const fields = () => [
    h(ChoiceField, {
      title: '油品',
      anchor: 'fuel',
      choices: fuels,
      chosen: record.fuel,
      onChoose: ({ id }) => (record.fuel = Number(id)),
    }),
    h(FormField, { anchor: 'litres' }, () =>
      h(AmountInput, {
        max: 500,
        modelValue: record.litres,
        'onUpdate:modelValue': (litres) => (record.litres = String(litres)),
      }),
    ),
    h(PhotoField, {
      name: '油表照',
      anchor: 'photos',
      max: 1,
      take,
      modelValue: record.photos,
      'onUpdate:modelValue': (photos) => (record.photos = photos),
    }),
  ]
  return { record, take, fields }
}

test('a photo that comes when the last place is taken is dropped', async () => {
  const { record, fields } = fuelForm()
  const page = mount(fields)
  // The click is not awaited, so the earlier photo gets into the record while `take` is still
  // under way. When the new photo comes, the only place is filled.
  void page.get('[aria-label=添加油表照]').trigger('click')
  record.photos.push({ url: 'data:,earlier' })
  await flushPromises()
  expect(record.photos).toEqual([{ url: 'data:,earlier' }])
})

test('the fields work on a page that has no form and no store', async () => {
  const { record, take, fields } = fuelForm()
  const page = mount(fields)
  await page.findAll('[role=radio]')[1].trigger('click')
  await page.get('input').setValue('12.345')
  const add = page.get('[aria-label=添加油表照]')
  // Both clicks come before the first photo has arrived, when the place still looks free. The
  // camera must open only once all the same.
  await Promise.all([add.trigger('click'), add.trigger('click')])
  await flushPromises()

  expect(record).toEqual({ fuel: 2, litres: '12.34', photos: [{ url: 'data:,pump' }] })
  expect(take).toHaveBeenCalledOnce()
  expect(page.get('[aria-checked=true]').text()).toBe('汽油')
  // The one place is taken, so the button for adding is gone; only deleting is left.
  expect(page.find('[aria-label=添加油表照]').exists()).toBe(false)
  await page.get('[aria-label=删除油表照]').trigger('click')
  expect(record.photos).toEqual([])
})

test('a form marks one field at a time, until the user turns to it', async () => {
  const { fields } = fuelForm()
  let form!: ReturnType<typeof useForm>
  const page = mount({
    setup() {
      // `useForm` is called in `setup` of the component above the fields, so that they can find
      // the form. Mounting runs `setup` at once, which is why `form` is set from here on.
      form = useForm()
      return fields
    },
  })
  const scroll = vi.spyOn(Element.prototype, 'scrollIntoView')
  const errors = () => page.findAll('.missing [role=alert]').map((error) => error.text())

  // The last field comes twice, because marking a field that is already marked must scroll to it
  // again. Clearing the spy in each round leaves just the scroll of that round, and its context is
  // the element that was scrolled to.
  for (const anchor of ['photos', 'fuel', 'litres', 'litres']) {
    scroll.mockClear()
    form.mark(anchor, `no ${anchor}`)
    await flushPromises()
    expect(errors()).toEqual([`no ${anchor}`])
    expect(scroll.mock.contexts).toEqual([page.get('.missing').element])
  }
  // Typing into the marked field takes its mark away.
  await page.get('input').setValue('5')
  expect(page.find('.missing').exists()).toBe(false)

  form.point('请选择油品', 'fuel')
  await flushPromises()
  expect(page.get('.missing').text()).toContain('油品')
  expect(document.querySelector('.van-toast--bottom')?.textContent).toBe('请选择油品')
  // Without an anchor no field is marked, and the mark that the previous call left on the fuel
  // field goes too.
  form.point('请先定位')
  await flushPromises()
  expect(page.find('.missing').exists()).toBe(false)
})
