/*
 * Maps the name of each of two kinds of homework to the functions and the table that serve it, so
 * that one set of routes can serve both. A caller looks up an entry by the `kind` of a homework
 * and then uses only that entry, since its functions and its table belong together. The entries
 * hold no state: works are read from the table that `works` gives for a state.
 */
import type { CommonWorkRecord } from '@/api/smartGrading/commonWorks'
import type { SmartGradingHomework } from '@/api/smartGrading/smartHomework'
import type {
  SmartHomeworkSubmitInfo,
  SmartSubmitInfoQuery,
} from '@/api/smartGrading/smartSubmissions'
import { commonHomework, toCommonRecord } from '@service/areas/commonHomework/homework'
import { commonWorks } from '@service/areas/commonHomework/records'
import { commonSubmitInfo } from '@service/areas/commonHomework/submitInfo'
import { toWorkRecord } from '@service/areas/commonHomework/toWorkRecord'
import { updateCommonHomework } from '@service/areas/commonHomework/updateHomework'
import { smartHomework, toRecord } from '@service/areas/smartHomework/homework'
import { updateSmartHomework } from '@service/areas/smartHomework/homeworkRoutes'
import { smartWorks } from '@service/areas/smartHomework/records'
import { toExcellentRecord } from '@service/areas/smartHomework/resultRoutes'
import { smartSubmitInfo } from '@service/areas/smartHomework/submissionRoutes'
import type { WithBody } from '@service/core/http/declaredCalls'
import type { Table } from '@service/core/tables'
import type { Homework } from '@service/school/homework/homework'
import type { TeacherCall } from '@service/school/route'
import type { Work } from '@service/school/works/works'

/**
 * The mark is optional, and a work without it counts as not excellent.
 */
type Answer = Work & { isExcellent?: boolean }

/** What the two kinds of homework with files answer in their own way. */
interface Kind {
  works: Table<Answer>
  /**
   * Written as methods, not as function properties: TypeScript then also accepts functions that
   * ask for a narrower homework, such as `Homework<SmartDetails>`. So the compiler doesn't notice
   * an entry under the wrong name.
   */
  toRecord(call: TeacherCall, homework: Homework): SmartGradingHomework
  update(call: TeacherCall & WithBody<SmartGradingHomework>, homework: Homework): void
  submitInfo(
    call: TeacherCall & WithBody<SmartSubmitInfoQuery>,
    homework: Homework,
  ): SmartHomeworkSubmitInfo | SmartHomeworkSubmitInfo<CommonWorkRecord>
  toExcellentRecord(call: TeacherCall, work: Answer): CommonWorkRecord
}

export const kinds: Record<string, Kind> = {
  [smartHomework.name]: {
    works: smartWorks,
    toRecord,
    update: updateSmartHomework,
    submitInfo: smartSubmitInfo,
    toExcellentRecord,
  },
  [commonHomework.name]: {
    works: commonWorks,
    toRecord: toCommonRecord,
    update: updateCommonHomework,
    submitInfo: commonSubmitInfo,
    toExcellentRecord: toWorkRecord,
  },
}
