/*
 * Drives the price page in the DOM against a simulated platform, running the same tests for two
 * price schemes; the entry of a scheme tells where its fields, endpoints and stored prices are.
 * openPage puts a driver at site 101 with two muck types at 300, and returns the actions of a user
 * beside the controls of the platform. The tests then change stored prices behind the page's back,
 * hold or break an answer, and compare what is stored with what is shown. In pairs of numbers 黄土
 * comes first and 石渣 second.
 */
import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { afterEach, describe, expect, test, vi } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { useProjectStore } from '@/store/project'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'
import { simulate } from '../../../../sim/testPlatform'
import ConfigPricePage from './ConfigPricePage.vue'

enableAutoUnmount(afterEach)

type World = ReturnType<typeof simulate>['world']
const siteOf = (world: World) => world.sites.find(({ id }) => id === 101)!
const rowOf = (world: World, title: string) =>
  siteOf(world).tripPrices.types.find(({ mucktype }) => mucktype?.title === title)!

/** Both schemes price the muck types that a driver unloads where he likes. */
const schemes = [
  {
    name: 'the fixed form',
    isNewPrice: false,
    paths: { read: '/api/price/getPriceList', write: '/api/price/batchAddPrice' },
    button: '确定',
    labelOf: (muck: string) => `${muck} 18`,
    priceOf: (world: World, muck: string) => rowOf(world, muck).price,
    change: (world: World, muck: string, price: number) => (rowOf(world, muck).price = price),
  },
  {
    name: 'the newer table',
    isNewPrice: true,
    paths: { read: '/api/price/getPriceListByMuck', write: '/api/price/addMuckPrice' },
    button: '确认',
    labelOf: (muck: string) => `自倒 ${muck} 18`,
    priceOf: (world: World, muck: string) => siteOf(world).prices[`1/自倒/${muck}/18`],
    change: (world: World, muck: string, price: number) =>
      (siteOf(world).prices[`1/自倒/${muck}/18`] = price),
  },
]

describe.each(schemes)('$name', ({ isNewPrice, paths, button, labelOf, priceOf, change }) => {
  /** A truck driver opens the prices of his site. */
  async function openPage() {
    const phone = simulate({ role: Role.driver })
    const { world, calls } = phone
    window.AppBaseConfig.isNewPrice = isNewPrice
    for (const muck of ['黄土', '石渣']) change(world, muck, 300)
    await useUserStore().GetInfo()
    await useUserStore().SetSelectRole(Role.driver)
    useProjectStore().SET_SELECT_PROJECT({ id: 101, title: '滨江新城' })

    const router = createRouter({
      history: createMemoryHistory(),
      routes: [{ path: '/', component: ConfigPricePage }],
    })
    await router.push('/')
    // Attached to the document because focus and document.activeElement work only for elements
    // that are in it.
    const page = mount(ConfigPricePage, { global: { plugins: [router] }, attachTo: document.body })
    const cell = (muck: string) => page.get(`[aria-label="${labelOf(muck)}"]`)
    // The label may sit on the input itself or on an element around it.
    const field = (muck: string) =>
      cell(muck).element.matches('input') ? cell(muck) : cell(muck).get('input')
    await vi.waitFor(() => cell('黄土'))

    async function open(muck: string) {
      // The newer table shows its price as text and needs a tap before there is an input to focus.
      if (isNewPrice) await cell(muck).trigger('click')
      ;(field(muck).element as HTMLInputElement).focus()
      return field(muck)
    }

    return {
      ...phone,
      leave: () => page.unmount(),
      prices: () => ['黄土', '石渣'].map((muck) => Number(priceOf(world, muck))),
      shown: () =>
        ['黄土', '石渣'].map((muck) => {
          const { element } = isNewPrice ? cell(muck) : field(muck)
          return Number(element instanceof HTMLInputElement ? element.value : element.textContent)
        }),
      open,
      async type(muck: string, text: string) {
        const input = await open(muck)
        await input.setValue(text)
        await input.trigger('blur')
      },
      /** The writes that one tap leads to. */
      async save() {
        const before = calls(paths.write).length
        await page
          .findAll('button')
          .find((one) => one.text() === button)
          ?.trigger('click')
        // A save reads the prices anew before it writes, so a single flush may end before the
        // write is sent.
        await flushPromises()
        await flushPromises()
        return calls(paths.write).length - before
      },
    }
  }

  test('a save keeps what others have changed meanwhile, and shows it', async () => {
    const { world, type, save, prices, shown } = await openPage()
    // Changed on the platform after the page has loaded 300, so writing the loaded table back
    // would undo it.
    change(world, '石渣', 999)
    await type('黄土', '320')
    expect(await save()).toBe(1)
    expect([prices(), shown()]).toEqual([
      [320, 999],
      [320, 999],
    ])
    expect(await save()).toBe(0)
  })

  test('a field that is open during the save keeps its focus, and reverts nothing', async () => {
    const { world, hold, type, open, save, prices, shown } = await openPage()
    change(world, '石渣', 999)
    await type('黄土', '320')
    const answer = hold(paths.write)
    await save()
    // Opened while the write is held back; leaving it untouched later must not put 300 back over
    // 999.
    const { element } = await open('石渣')
    answer()
    await flushPromises()
    expect(document.activeElement).toBe(element)
    ;(element as HTMLInputElement).blur()
    await flushPromises()
    expect([await save(), prices(), shown()]).toEqual([0, [320, 999], [320, 999]])
  })

  test('what is typed during the save stays in its cell when others have added rows above', async () => {
    const { world, hold, type, open, save, prices } = await openPage()
    const { muckTypes, tripPrices } = siteOf(world)
    const mucktype = { id: 9, title: '红土', isUsed: true }
    // The new type goes to the top of the list, so a cell found by its position would now belong
    // to another muck type.
    muckTypes.unshift(mucktype)
    tripPrices.types.push({ mucktype, carhopper: 18, price: 500 })
    await type('黄土', '320')
    const answer = hold(paths.write)
    await save()
    // Typed but not left: no blur is sent, so the text has to survive the arrival of the answer by
    // itself.
    await (await open('黄土')).setValue('350')
    answer()
    await flushPromises()
    expect([await save(), prices()]).toEqual([1, [350, 300]])
  })

  test.each(['saved', 'refused'])(
    'a price typed while another is being %s is saved next',
    async (outcome) => {
      const { on, type, save, prices, shown } = await openPage()
      await type('黄土', '320')
      let answer = () => {}
      on(paths.write, async (_sent, usual) => {
        await new Promise<void>((resolve) => (answer = resolve))
        return outcome === 'saved' ? usual() : { status: -1 }
      })
      await save()
      // While the first write is under way, a tap sends no second one.
      expect(await save()).toBe(0)
      await type('黄土', '350')
      answer()
      await flushPromises()
      // 350 stays on show whichever way the write of 320 has ended.
      expect(shown()).toEqual([350, 300])
      on(paths.write, (_sent, usual) => usual())
      expect([await save(), prices()]).toEqual([1, [350, 300]])
      expect([shown(), await save()]).toEqual([[350, 300], 0])
    },
  )

  test('when the prices can not be read anew, nothing is saved and the user is told', async () => {
    const { cut, on, type, save, prices, shown } = await openPage()
    await type('黄土', '320')
    // A save needs fresh prices to work from, so a failed read stops it before the write.
    cut(paths.read)
    expect(await save()).toBe(0)
    expect(document.querySelector('.van-toast')?.textContent).toMatch(/保存失败|网络信号差/)
    // The typed 320 stays in its field, so the next tap can save it without typing it anew.
    expect(shown()).toEqual([320, 300])
    on(paths.read, (_sent, usual) => usual())
    expect([await save(), prices()]).toEqual([1, [320, 300]])
  })

  test('who has left before the answer still reads that his prices were not saved', async () => {
    const { on, type, save, leave } = await openPage()
    await type('黄土', '320')
    let lose = () => {}
    on(paths.write, () => new Promise((_, reject) => (lose = () => reject(new Error('Network Error')))))
    await save()
    leave()
    // The failure comes after the page has gone, so the message has to say by itself what failed.
    lose()
    await flushPromises()
    expect(document.querySelector('.van-toast')?.textContent).toContain('保存失败')
  })

  test('after a lost answer the old price can be put back', async () => {
    const { on, type, save, prices } = await openPage()
    await type('黄土', '320')
    on(paths.write, async (_sent, usual) => {
      // The write is carried out before the answer is lost: 320 is stored although the page sees a
      // failure.
      await usual()
      throw new Error('Network Error')
    })
    await save()
    expect(prices()).toEqual([320, 300])
    on(paths.write, (_sent, usual) => usual())
    // 300 is what the page first loaded, so a comparison with that would find no change; the price
    // has to be judged against the 320 stored now.
    await type('黄土', '300')
    expect([await save(), prices()]).toEqual([1, [300, 300]])
  })

  test("after a driver's save the gate's prices are read in his name", async () => {
    const { calls, type, save } = await openPage()
    await type('黄土', '320')
    await save()
    // The last call is the one that counts, as in the newer scheme the page itself reads from this
    // endpoint too.
    expect(calls('/api/price/getPriceListByMuck').pop()?.params).toMatchObject({
      projectId: 101,
      driverOutId: 3,
    })
  })
})
