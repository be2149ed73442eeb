/**
 * Creates a homework from a form. The same form, sent again on the same day, doesn't create another
 * one: it leads to the homework that it has created before.
 */
export function createOnce<Form, Homework>(create: (form: Form) => Promise<Homework>) {
  let last: { content: string; homework: Homework } | undefined
  return async (form: Form) => {
    const content = JSON.stringify([form, new Date().toDateString()])
    const isNew = last?.content !== content
    if (isNew) last = { content, homework: await create(form) }
    return { isNew, homework: last!.homework }
  }
}
