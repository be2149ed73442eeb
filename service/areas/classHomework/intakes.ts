/*
 * Ties three kinds of homework to the intake that takes in their works, keyed by the name that a
 * homework carries as its `kind`. The list of keys also limits which homework a batch may address.
 */
import { essayHomework } from '@service/areas/essays/homework'
import { essayIntake } from '@service/areas/essays/intake'
import { smartHomework } from '@service/areas/smartHomework/homework'
import { smartIntake } from '@service/areas/smartHomework/intake'
import { wordHomework } from '@service/areas/words/homework'
import { wordIntake } from '@service/areas/words/intake'
import type { Homework } from '@service/school/homework/homework'
import type { Intake } from '@service/school/works/intake'

/** The kinds of homework whose works the service grades. */
const intakes: Record<string, Intake> = {
  [essayHomework.name]: essayIntake,
  [wordHomework.name]: wordIntake,
  [smartHomework.name]: smartIntake,
}

export const gradedKinds = Object.keys(intakes)

/**
 * Has an answer only for `gradedKinds`, so look the homework up with that list first.
 */
export const intakeOf = ({ kind }: Homework): Intake => intakes[kind]
