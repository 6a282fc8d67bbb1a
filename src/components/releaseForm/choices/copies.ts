/** How many tickets can be printed of an order. */
export const copies = ['不打印', '一联', '两联', '三联', '四联'].map((title, id) => ({ id, title }))
