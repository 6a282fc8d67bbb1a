/**
 * Holds the fixed help sections, each a title with a list of questions, which may be empty.
 * Answers are plain text or HTML, and this helper embeds a numbered screenshot in the HTML ones.
 */
const picture = (n: number) => `<img src="static/images/question/q1_${n}.jpg">`

/** What the help server answers to everybody, whatever his role. */
export const help = [
  {
    title: '扫描与放行',
    problem: [
      {
        id: 1,
        title: '车牌扫描不出来怎么办？',
        content: `<p>1. 靠近车牌重新扫描，让车牌完整地出现在框内。</p>${picture(3)}<p>2. 仍然无法识别时，点击<b>手动拍摄</b>。</p>${picture(4)}`,
      },
      { id: 2, title: '车牌识别错了怎么办？', content: '放行前点击车牌旁边的“修改”，改成正确的车牌。' },
    ],
  },
  {
    title: '打印机与小票打印常见问题',
    problem: [
      {
        id: 3,
        title: '打印机连接不上怎么办？',
        content: `<p>打开打印机，在手机蓝牙中重新配对。</p>${picture(5)}${picture(6)}`,
      },
    ],
  },
  { title: '账号', problem: [] },
]
