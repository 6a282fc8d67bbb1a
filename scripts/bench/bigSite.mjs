/** Answers an export's reads as a site with very many orders would. `before` can hold a page back. */
export const haveOrders = (page, total, before) =>
  page.route('**/api/count/projectOrderCountList', async (route) => {
    const { page: number, pageSize } = route.request().postDataJSON()
    if (pageSize !== 300) return route.fallback()
    await before?.(number)
    const first = (number - 1) * pageSize
    const data = Array.from({ length: Math.min(pageSize, total - first) }, (_, i) => ({
      order_sn: `SN${first + i + 1}`,
      project_title: '滨江新城一期土石方工程',
      car_company: '顺达车队',
      car_plate_number: `粤B${10000 + (i % 200)}`,
      carhopper: 18,
      mucktype: '好土',
      finish_time: new Date(Date.UTC(2026, 0, 1, 0, 20 * (first + i)))
        .toISOString()
        .slice(0, 19)
        .replace('T', ' '),
    }))
    await route.fulfill({
      json: { status: 0, data: { data, total, last_page: Math.ceil(total / pageSize) } },
    })
  })

/** The 10,000 rows of a truck that has wound its way east, one for each second. */
export const longTrack = () =>
  Array.from({ length: 10_000 }, (_, n) => ({
    lon: Math.round((114 + n / 50_000) * 600_000),
    lat: Math.round((22.5 + Math.sin(n / 200) / 50) * 600_000),
    gtm: new Date(Date.UTC(2026, 0, 1, 8, 0, n)).toISOString().replace(/[-:]|\..+/g, ''),
  }))
