interface Named {
  id: string
  name?: string | null
  studentNo?: string | null
}

/** A pupil's name, with the number where another one on the list has the same name. */
export function distinctName({ id, name, studentNo }: Named, pupils: Named[]): string {
  const isShared = pupils.some((other) => other.id !== id && other.name === name)
  return [name, isShared && studentNo].filter(Boolean).join(' ')
}
