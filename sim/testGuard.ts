import { pass } from './testApp'
import type { simulate } from './testPlatform'
import { tell, type Gate } from './world'

/** What a guard sees of a truck, and knows about it. What is empty he leaves to the app. */
export interface TruckInSight {
  plate: string
  hopper: string
  fleet: string
  muck: string
  place: string
  /** Where it comes from. */
  source: string
  /** What it weighs at each gate, where loads are paid by weight. */
  tons?: Record<Gate, number>
  /** How the guard takes its plate. A wrong scan reads the plate of another truck. */
  by: 'scan' | 'wrong scan' | 'photo' | 'camera'
}

const isVisible = (element: HTMLElement | null): boolean =>
  !element || (element.style.display !== 'none' && isVisible(element.parentElement))
const all = (selector: string) => [...document.querySelectorAll<HTMLElement>(selector)].filter(isVisible)
const nameOf = (element: HTMLElement) => element.getAttribute('aria-label') || element.textContent.trim()
const find = (selector: string, name: string) => all(selector).find((one) => nameOf(one) === name)
const shows = (name: RegExp) => all('button').some((button) => name.test(nameOf(button)))

interface Guard {
  shift: string
  site: string
  /** The gate releases its trucks by itself. */
  isAutomatic: boolean
}

/**
 * Lets trucks through the gate in the running app. He looks at the phone, does what comes next, and knows no more
 * than what he sees and hears. `chance` gives fractions of 1.
 */
export function createGuard({ world, phone, on }: ReturnType<typeof simulate>, chance: () => number) {
  let guard: Guard
  let truck: TruckInSight
  let gate: Gate
  let hasPassed = false
  /** He has tapped the main button of this truck's form. */
  let isHandedOver = false
  /** How often he has looked since his last tap, or since the page came. */
  let idle = 0
  let page = ''
  let afterTap = async (_name: string) => {}

  on('speak', (said) => {
    const { speakContent } = said as { speakContent: string }
    if (speakContent === `${truck.plate}${gate === 'entry' ? '入场' : '放行'}成功`) hasPassed = true
  })
  // Each picture tells at the bottom which truck was in front of the phone.
  const { ScanPlate, pickPhoto } = phone.methods
  phone.methods.ScanPlate = (shot: object) => ScanPlate({ ...shot, projectName: truck.plate } as never)
  phone.methods.pickPhoto = (shot: object) => pickPhoto({ ...shot, watermarkContent: truck.plate } as never)

  async function tap(element?: HTMLElement | null, taps = chance() < 0.3 ? 2 : 1) {
    if (!element) return false
    idle = 0
    for (let i = 0; i < taps; i++) element.click()
    await pass(1)
    await afterTap(nameOf(element))
    return true
  }
  const press = (name: string) => tap(find('button', name))

  /** False when the choice is right already. */
  async function choose(title: string) {
    const choice = all('[role=radio]').find((one) => nameOf(one).endsWith(title))
    if (choice?.getAttribute('aria-checked') === 'true') return false
    await tap(choice)
    return true
  }

  async function checkPlate(sheet: HTMLElement) {
    const isOnForm = all('.plate').length > 0
    if (sheet.textContent.includes('车牌确认')) {
      // He overlooks a wrong scan until the form shows it.
      const isOffered = await press(isOnForm ? truck.plate : world.phone.plates[0])
      return isOffered ? press('确认') : (await press('重扫')) || press('取消')
    }
    if (isOnForm && chance() < 0.5) return press('重扫')
    await tap(sheet.querySelector<HTMLElement>('.boxes button'))
    const typeSign = (sign: string) => tap(find('.keyboard button', sign), 1)
    for (const sign of truck.plate) await typeSign(sign)
    return press('确认')
  }

  async function fillInForm(plate: string) {
    if (plate !== truck.plate) {
      const isWrongScan = plate === world.phone.plates[0]
      world.phone.plates = [truck.plate]
      return (isWrongScan && (await press('修改'))) || press('取消')
    }
    const isEntry = shows(/^(入场放行|放行中)/)
    const isOtherWay = isEntry !== (gate === 'entry')
    // An automatic gate goes on by itself.
    const isForgotten = idle > 12 && !guard.isAutomatic
    hasPassed = isOtherWay && isHandedOver
    if (hasPassed || isForgotten) return press('取消')
    // An automatic gate may have left this one to him.
    if (shows(/放行中/) || (guard.isAutomatic && idle < 9)) return
    if (!guard.isAutomatic && !shows(/^查看车斗照/)) return press('添加车斗照')
    // A site that no longer scans twice offers no other form.
    if (isOtherWay) return (await press(isEntry ? '进场单' : '出场单')) || press('取消')
    const { hopper, muck, place, fleet, source, tons } = truck
    // The form may still ask for tons, as the site did before.
    if (!tons && (await tap(find('[aria-selected=false]', '方数')))) return
    // The scale takes a moment.
    if (tons && !all('input').some((input) => Number((input as HTMLInputElement).value) === tons[gate]))
      return
    const measure = hopper && !tons && `${hopper} 方`
    for (const title of isEntry ? [source, muck] : [measure, muck, place, fleet])
      if (title && (await choose(title))) return
    isHandedOver = true
    return press(isEntry ? '入场放行' : '打印并放行')
  }

  async function capture() {
    // An automatic gate no longer takes him: it has left him to the phone.
    if (guard.isAutomatic && idle > 12) return (hasPassed = true)
    if (truck.by !== 'camera') return press(truck.by === 'photo' ? '手动拍摄' : '扫描车牌')
    // The camera of the other way may see the truck as well.
    const camera = chance() < 0.5 ? gate : gate === 'entry' ? 'exit' : 'entry'
    if (idle % 5 === 0) tell(world, { truck: { gate: camera, plate: truck.plate } })
  }

  async function answer(dialog: HTMLElement) {
    const button = (name: string) => dialog.querySelector<HTMLElement>(`.van-dialog__${name}`)
    if (!/上一次(入场|放行)时间/.test(dialog.textContent))
      return (await press(guard.shift)) || tap(button('confirm'))
    // This truck has passed already.
    hasPassed = true
    await tap(button('cancel'), 1)
    await pass(500)
    return press('取消')
  }

  async function goToWork() {
    const texts = all('*').filter((one) => nameOf(one).includes(guard.site))
    return (await press('重试')) || tap(texts.pop())
  }

  async function act() {
    const dialog = all('.van-dialog').pop()
    if (dialog) return answer(dialog)
    const sheet = all('.van-popup').find((one) => /车牌/.test(one.querySelector('h2')?.textContent ?? ''))
    if (sheet) return checkPlate(sheet)
    const [plate] = all('.plate strong')
    if (plate) return fillInForm(nameOf(plate))
    return shows(/扫描车牌/) ? capture() : goToWork()
  }

  return {
    /** `meanwhile` runs before each look, `afterTap` after each tap. */
    async serve(
      visit: { guard: Guard; truck: TruckInSight; gate: Gate },
      events: { meanwhile: (look: number) => Promise<void>; afterTap: typeof afterTap },
    ) {
      ;({ guard, truck, gate } = visit)
      ;({ afterTap } = events)
      hasPassed = isHandedOver = false
      idle = 0
      for (let look = 0; !hasPassed; look++) {
        if (look === 100)
          throw new Error(`${truck.plate} still waits before: ${document.body.textContent.slice(0, 300)}`)
        await events.meanwhile(look)
        if (page !== window.location.hash) idle = 0
        page = window.location.hash
        await act()
        idle++
        for (let i = 0; i < 4 && !hasPassed; i++) await pass((30 + 200 * chance()) * (1 + idle / 4))
      }
      await pass(1000)
    },
  }
}
