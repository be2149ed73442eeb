/** The type sizes of a passage sheet by their names, in points of its own scale. */
export const typeSizes = [
  { text: '一号', value: 35 },
  { text: '小一', value: 33 },
  { text: '二号', value: 31 },
  { text: '小二', value: 27 },
  { text: '三号', value: 25 },
  { text: '小三', value: 24 },
  { text: '四号', value: 23 },
  { text: '小四', value: 21 },
  { text: '五号', value: 19 },
  { text: '小五', value: 18 },
  { text: '小六', value: 16.5 },
]
