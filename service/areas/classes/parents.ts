import type { StudentParentRecord } from '@/api/classes/pupils'
import { day, localTime } from '@service/core/clock'
import { defineSample } from '@service/core/samples'
import type { State } from '@service/core/state'
import { defineTable } from '@service/core/tables'
import { pupils, pupilsOf } from '@service/school/classes'
import { sampleClasses } from '@service/school/samples'

/** A parent's account that is bound to a pupil. */
interface Parent extends Omit<StudentParentRecord, 'isOwner' | 'userId'> {
  id: string
  pupilId: string
}

export const parents = defineTable<Parent>({ belongsTo: { pupilId: pupils } })

/** In the order in which they were bound. */
export const parentsOf = (state: State, pupilId: string) =>
  parents(state).filter((parent) => parent.pupilId === pupilId)

/** The first of them owns the binding; once that one is removed, the next does. */
export const parentRecords = (state: State, pupil: string): StudentParentRecord[] =>
  parentsOf(state, pupil).map(({ id, avatar, identityName, nickName, phone, bindTime }, index) => ({
    userId: id,
    avatar,
    identityName,
    nickName,
    phone,
    bindTime,
    isOwner: index === 0,
  }))

type NewParent = Pick<Parent, 'identityName' | 'nickName' | 'phone'>

const mother: NewParent = { identityName: '妈妈', nickName: '向阳花开', phone: '13900000011' }
const father: NewParent = { identityName: '爸爸', nickName: '', phone: '13900000012' }
const grandmother: NewParent = { identityName: '奶奶', nickName: null, phone: null }

/** The first pupil of the class has three parents, the second two, and ten others one each. */
export const sampleParents = defineSample((context) => {
  const { state, clock } = context
  const families = [
    [mother, father, grandmother],
    [father, mother],
    ...Array.from({ length: 10 }, (_, index) => [index % 2 ? father : mother]),
  ]
  const roster = pupilsOf(state, sampleClasses(context).sunflowers.id)
  return families.map((family, index) =>
    family.map((parent, at) =>
      parents(state).add({
        ...parent,
        pupilId: roster[index].id,
        avatar: '',
        bindTime: localTime(clock.now() - (40 - 7 * at) * day),
      }),
    ),
  )
})
